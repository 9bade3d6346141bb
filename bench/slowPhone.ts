import type { Browser, Page } from 'playwright-core'
import { samplePassword } from '../backend/sample/samplePeople.ts'

export const slowness = 4
/** Milliseconds; a longer one is seen. */
export const allowedFrame = 100

/** The clockings of somebody who has just signed in, on a processor as slow as that of an old phone. */
export async function openClockings(browser: Browser, address: string, email: string): Promise<Page> {
  const context = await browser.newContext({
    viewport: { width: 390, height: 780 },
    locale: 'es-ES',
    timezoneId: 'Europe/Madrid',
    geolocation: { latitude: 40.3083, longitude: -3.7327 },
    permissions: ['geolocation'],
  })
  context.setDefaultTimeout(120_000)
  const page = await context.newPage()
  await page.goto(address)
  await page.getByLabel('E-mail').fill(email)
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Tengo contraseña' }).click()
  await page.getByRole('textbox', { name: 'Contraseña' }).fill(samplePassword)
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Entrada', exact: true }).waitFor()
  await page.waitForTimeout(2000)
  const session = await context.newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowness })
  return page
}

interface TraceEvent {
  name: string
  tid: number
  pid: number
  args: { name?: string }
  /** Microseconds of the processor's time; other programs on the machine do not count. */
  tdur?: number
}

/** Milliseconds that the page works during the action: altogether, and at most without answering in between. */
export async function workOf(page: Page, action: () => Promise<unknown>) {
  const browser = page.context().browser()!
  await browser.startTracing(page, { categories: ['toplevel', '__metadata'] })
  await action()
  const trace = JSON.parse((await browser.stopTracing()).toString()) as { traceEvents: TraceEvent[] }
  const threads = new Set(
    trace.traceEvents
      .filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain')
      .map(({ pid, tid }) => `${pid}:${tid}`),
  )
  const tasks = trace.traceEvents
    .filter(({ name, pid, tid, tdur }) => name.endsWith('RunTask') && tdur && threads.has(`${pid}:${tid}`))
    .map(({ tdur }) => tdur! / 1000)
  return { total: tasks.reduce((sum, time) => sum + time, 0), longest: Math.max(...tasks) }
}
