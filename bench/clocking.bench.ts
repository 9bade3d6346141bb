import { resolve } from 'node:path'
import { chromium, type Browser, type Page } from 'playwright-core'
import { build } from 'vite'
import { listen } from '../backend/listen.ts'
import { samplePeople } from '../backend/sample/samplePeople.ts'
import { reportGoal } from './goal.ts'

const slowness = 4
const runs = 7
const allowedRatio = 2
const allowedFrame = 100

const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)]

async function openClockings(browser: Browser, address: string): Promise<Page> {
  const [{ email, password }] = samplePeople
  const context = await browser.newContext({
    viewport: { width: 390, height: 780 },
    locale: 'es-ES',
    timezoneId: 'Europe/Madrid',
    geolocation: { latitude: 40.3083, longitude: -3.7327 },
    permissions: ['geolocation'],
  })
  const page = await context.newPage()
  await page.goto(address)
  await page.getByLabel('E-mail').fill(email)
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Tengo contraseña' }).click()
  await page.getByRole('textbox', { name: 'Contraseña' }).fill(password)
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Entrada', exact: true }).waitFor()
  await page.waitForTimeout(2000)
  const session = await context.newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowness })
  return page
}

/** Milliseconds until a modal stands, opened by a tap on the clock button or empty. */
const openingTime = (page: Page, isEmpty: boolean) =>
  page.evaluate(async (isEmpty) => {
    type Modal = HTMLElement & { component: string; present(): Promise<void>; dismiss(): Promise<boolean> }
    const opened = new Promise<Modal>((resolve) =>
      document.addEventListener('ionModalDidPresent', (event) => resolve(event.target as Modal), {
        once: true,
      }),
    )
    const start = performance.now()
    if (isEmpty) {
      const modal = document.createElement('ion-modal') as Modal
      modal.component = 'div'
      document.querySelector('ion-app')!.append(modal)
      void modal.present()
    } else {
      document.querySelector<HTMLElement>('ion-fab-button')!.click()
    }
    const modal = await opened
    const time = performance.now() - start
    await modal.dismiss()
    // What the dialog has begun to ask the backend comes to its end.
    await new Promise((resolve) => setTimeout(resolve, 1000))
    return time
  }, isEmpty)

interface TraceEvent {
  name: string
  tid: number
  pid: number
  args: { name?: string }
  /** Microseconds of the processor's time; other programs on the machine do not count. */
  tdur?: number
}

/** How long the page at most keeps the screen from moving while a finger brings in the week before. */
async function longestTaskOfSwipe(browser: Browser, page: Page): Promise<number> {
  const strip = (await page.locator('.strip').boundingBox())!
  const y = strip.y + strip.height / 2
  await browser.startTracing(page, { categories: ['toplevel', '__metadata'] })
  await page.mouse.move(60, y)
  await page.mouse.down()
  for (let x = 60; x <= 330; x += 30) await page.mouse.move(x, y)
  await page.mouse.up()
  await page.waitForTimeout(1000)
  const trace = JSON.parse((await browser.stopTracing()).toString()) as { traceEvents: TraceEvent[] }
  const threads = new Set(
    trace.traceEvents
      .filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain')
      .map(({ pid, tid }) => `${pid}:${tid}`),
  )
  const tasks = trace.traceEvents.filter(({ pid, tid, tdur }) => tdur && threads.has(`${pid}:${tid}`))
  return Math.max(...tasks.map(({ tdur }) => tdur! / 1000))
}

export default async function measureClocking(): Promise<void> {
  const appFolder = resolve('node_modules/.cache/bench/app')
  await build({ logLevel: 'error', build: { outDir: appFolder, emptyOutDir: true } })
  const backend = await listen({ appFolder })
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium' })
  const page = await openClockings(browser, backend.address)

  await openingTime(page, false)
  const dialogs: number[] = []
  const empties: number[] = []
  for (let run = 0; run < runs; run++) {
    dialogs.push(await openingTime(page, false))
    empties.push(await openingTime(page, true))
  }
  console.log(
    `clock dialog ${median(dialogs).toFixed(0)} ms, empty modal ${median(empties).toFixed(0)} ms, ` +
      `on a processor slowed ${slowness} times`,
  )
  reportGoal(console.log, 'clock dialog, in empty modals', median(dialogs) / median(empties), allowedRatio)

  const frames: number[] = []
  for (let run = 0; run < runs; run++) frames.push(await longestTaskOfSwipe(browser, page))
  reportGoal(
    console.log,
    'longest frame of a swipe to another week, in ms',
    Math.max(...frames),
    allowedFrame,
  )

  await browser.close()
  await backend.stop()
}
