/*
 * Compares how long the expense history takes to open for somebody with few receipts and for
 * somebody with many. Each size gets its own backend, filled over HTTP before the browser signs
 * in, and its own browser. The history is then opened several times on a slowed processor, and the
 * middle time is kept. If the long history takes too many times as long as the short one, the
 * process ends with a failing exit code.
 */
import { resolve } from 'node:path'
import { chromium, type Page } from 'playwright-core'
import { build } from 'vite'
import { listen, type ListeningBackend } from '../backend/listen.ts'
import { samplePeople } from '../backend/sample/samplePeople.ts'

const few = 50
const many = 5000
const allowedRatio = 1.5
const slowerBy = 4
const runs = 5

const { email, password } = samplePeople[0]

/** Files so many receipts, ten a week and back from today. */
async function fileExpenses(backend: ListeningBackend, count: number): Promise<void> {
  const post = (address: string, body: unknown, cookie = '') =>
    fetch(`${backend.address}${address}`, {
      method: 'POST',
      headers: { 'content-type': 'application/json', cookie },
      body: JSON.stringify(body),
    })
  const signedIn = await post('/login', { email, password })
  // Just the name and value of the cookie are sent back, without its attributes.
  const cookie = signedIn.headers.get('set-cookie')?.split(';')[0]
  const who = await fetch(`${backend.address}/api/whoami/${email}`, { headers: { cookie: cookie ?? '' } })
  const { employees_id, companies_id } = (await who.json()) as Record<string, string>
  // Receipts lie 16 hours apart: 50 reach back about a month, 5000 about nine years. Amounts run
  // from 10 to 99 and then start over.
  const receipts = Array.from({ length: count }, (_, index) => ({
    type: 'expense',
    subtype: 'ticket',
    employees_id,
    companies_id,
    data: {
      startDate: new Date(Date.now() - index * 16 * 3_600_000),
      amount: 10 + (index % 90),
      currency: 'EUR',
      expense_type: 'meal',
      tax_lines: [{ tax_rate: 10, tax_base: 10, tax_amount: 1 }],
    },
  }))
  // splice takes the receipts out of the array, which is what ends the loop. 5000 go in 25 posts
  // of 200, one after another.
  while (receipts.length) await post('/api/requests', receipts.splice(0, 200), cookie)
}

/**
 * The fields are found by their Spanish labels, so the page must be opened with a Spanish locale.
 */
async function signIn(page: Page, address: string): Promise<void> {
  await page.goto(address)
  await page.getByLabel('E-mail').fill(email)
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Tengo contraseña' }).click()
  await page.getByRole('textbox', { name: 'Contraseña' }).fill(password)
  await page.keyboard.press('Enter')
  await page.getByText('Mi perfil').click()
}

/** From the tap to the first month on the screen, without the time for which the backend lets the phone wait. */
async function openHistory(page: Page): Promise<number> {
  await page.getByText('Mis gastos').waitFor()
  await page.waitForTimeout(1000)
  // Not awaited here: the code in the page has to be waiting for the click that is made below, and
  // its result is collected after that.
  const opened = page.evaluate(async () => {
    performance.clearResourceTimings()
    // The event's own timestamp is the start, on the same clock as performance.now(). Capturing at
    // the window sees the click before the app handles it.
    const start = await new Promise<number>((resolve) =>
      addEventListener('click', ({ timeStamp }) => resolve(timeStamp), { once: true, capture: true }),
    )
    // Looks once per frame until a first card is in the page.
    while (!document.querySelector('.cards li')) await new Promise(requestAnimationFrame)
    const shown = performance.now()
    const calls = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
    const list = calls.findLast(({ name }) => name.includes('get=true'))
    // Takes off the wait for the first byte of the last matching call. Tapped at 500, shown at 900
    // and a wait of 150 give 250 ms.
    return shown - start - (list ? list.responseStart - list.requestStart : 0)
  })
  await page.getByText('Mis gastos').click()
  const time = await opened
  await page.locator('ion-buttons[slot=start] ion-button:visible').click()
  // The old cards must be gone, or the next run would find them at once and measure nothing.
  await page.locator('.cards li').first().waitFor({ state: 'detached' })
  // A page that was on its way is still read to its end.
  await page.waitForTimeout(3000)
  return time
}

async function measure(appFolder: string, count: number): Promise<number> {
  const backend = await listen({ appFolder })
  await fileExpenses(backend, count)
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium' })
  const page = await browser.newPage({ viewport: { width: 390, height: 780 }, locale: 'es-ES' })
  await signIn(page, backend.address)
  const devTools = await page.context().newCDPSession(page)
  // Set after signing in, so that the slowdown applies to the openings and not to the way there.
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowerBy })
  const times: number[] = []
  // One run more than counted, six in all, since the first is dropped below.
  for (let run = 0; run <= runs; run++) times.push(await openHistory(page))
  await browser.close()
  await backend.stop()
  // The first opening also loads the screen's own code.
  const [, ...others] = times
  // Of the five times left, index 2 is the median.
  return others.sort((one, other) => one - other)[Math.floor(runs / 2)]
}

/** The expense history of somebody who has filed a lot against that of somebody who has not. */
export default async function measureExpenseHistory(): Promise<void> {
  const appFolder = resolve('node_modules/.cache/bench/app')
  await build({ logLevel: 'error', build: { outDir: appFolder, emptyOutDir: true } })
  const short = await measure(appFolder, few)
  const long = await measure(appFolder, many)
  const ratio = long / short
  console.log(
    `${few} expenses open in ${short.toFixed(0)} ms, ${many} in ${long.toFixed(0)} ms: ` +
      `${ratio.toFixed(1)} times (at most ${allowedRatio})`,
  )
  // Sets the exit code without stopping the process. For example, 200 ms against 320 ms is a ratio
  // of 1.6 and fails the limit of 1.5.
  if (ratio > allowedRatio) process.exitCode = 1
}
