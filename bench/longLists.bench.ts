import { resolve } from 'node:path'
import { chromium, type Browser, type Page } from 'playwright-core'
import { build } from 'vite'
import { listen } from '../backend/listen.ts'
import { samplePassword } from '../backend/sample/samplePeople.ts'
import { reportGoal } from './goal.ts'
import { allowedFrame, openClockings, workOf } from './slowPhone.ts'

const runs = 5
const allowedRatio = 1.5
/** His lists of documents have a search field. */
const newerUser = 'hugo.santos@miravalle.example'

interface List {
  name: string
  few: number
  many: number
  section: string
  entry: string
  row: string
  typed: string
}

const payslips: List = {
  name: 'payslips',
  few: 50,
  many: 2000,
  section: 'Mi perfil',
  entry: 'Mis nóminas y certificados',
  row: '.document',
  typed: 'marzo',
}
const colleagues: List = {
  name: 'colleagues',
  few: 50,
  many: 5000,
  section: 'Mi empresa',
  entry: 'Compañeros',
  row: '.person',
  typed: 'lorenzo',
}

/** Gives the user so many payslips, one a day. */
async function payOften(address: string, count: number): Promise<void> {
  const headers = { 'content-type': 'application/json', cookie: '' }
  const user = { email: newerUser, password: samplePassword }
  const signedIn = await fetch(`${address}/login`, { method: 'POST', headers, body: JSON.stringify(user) })
  headers.cookie = signedIn.headers.getSetCookie()[0].split(';')[0]
  const who = (await (await fetch(`${address}/api/whoami/${newerUser}`, { headers })).json()) as {
    employees_id: string
  }
  const record = `${address}/api/employees/${who.employees_id}`
  const employee = (await (await fetch(record, { headers })).json()) as object
  const documents = Array.from({ length: count }, (_, index) => ({
    type: 'regular_payroll',
    name: `nomina_${index}.pdf`,
    hmac: `payslip${index}`,
    date: new Date(Date.now() - index * 86_400_000),
  }))
  const reply = await fetch(record, {
    method: 'PUT',
    headers,
    body: JSON.stringify({ ...employee, documents }),
  })
  if (!reply.ok) throw new Error(`The payslips were refused: ${reply.status}`)
}

const median = (values: number[]) => values.sort((one, other) => one - other)[Math.floor(values.length / 2)]

async function open(page: Page, { entry, row }: List): Promise<number> {
  const { total } = await workOf(page, async () => {
    await page.locator('ion-list').getByText(entry, { exact: true }).click()
    await page.locator(`${row}:visible`).first().waitFor()
  })
  return total
}

async function measure(browser: Browser, appFolder: string, list: List, count: number) {
  const backend = await listen({ appFolder, people: list === colleagues ? count : undefined })
  if (list === payslips) await payOften(backend.address, count)
  const page = await openClockings(browser, backend.address, newerUser)
  await page.getByRole('navigation').getByRole('button', { name: list.section }).click()
  const times: number[] = []
  for (let run = 0; run <= runs; run++) {
    times.push(await open(page, list))
    await page.waitForTimeout(1500)
    if (run < runs) await page.locator('ion-header ion-buttons[slot=start] ion-button:visible').click()
    await page.waitForTimeout(1000)
  }
  const { longest } = await workOf(page, async () => {
    await page.locator('ion-searchbar input:visible').pressSequentially(list.typed, { delay: 150 })
    await page.waitForTimeout(1000)
  })
  await page.context().close()
  await backend.stop()
  // The first opening also loads the screen's own code.
  return { opening: median(times.slice(1)), longest }
}

/** Lists of thousands against short ones, and typing into their search. */
export default async function measureLongLists(): Promise<void> {
  process.env.VITE_NEW_VIEWS_USERS = newerUser
  const appFolder = resolve('node_modules/.cache/bench/app')
  await build({ logLevel: 'error', build: { outDir: appFolder, emptyOutDir: true } })
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium' })
  for (const list of [payslips, colleagues]) {
    const short = await measure(browser, appFolder, list, list.few)
    const long = await measure(browser, appFolder, list, list.many)
    const { name, few, many } = list
    console.log(`${few} ${name} ${short.opening.toFixed(0)} ms, ${many} ${long.opening.toFixed(0)} ms`)
    reportGoal(console.log, `opening ${many} ${name}, in ${few}`, long.opening / short.opening, allowedRatio)
    reportGoal(console.log, 'longest frame while searching them, in ms', long.longest, allowedFrame)
  }
  await browser.close()
}
