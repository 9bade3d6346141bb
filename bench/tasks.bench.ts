import { resolve } from 'node:path'
import { chromium, type Browser, type Page } from 'playwright-core'
import { build } from 'vite'
import { listen, type ListeningBackend } from '../backend/listen.ts'
import { signIn } from '../e2e/app.ts'
import { reportGoal } from './goal.ts'
import { fastest, fastestOpening, longestFrame } from './openings.ts'
import { allowedFrame, slowness } from './slowPhone.ts'

const many = 5000
const few = 50
const allowedTimes = 1.5
const inbox = '#/android/tasks/inbox'

/** Somebody of human resources, who has this many tasks to do. */
async function pageWith(count: number, browser: Browser, backend: ListeningBackend): Promise<Page> {
  backend.control.growTasks(count)
  const context = await browser.newContext({ viewport: { width: 390, height: 780 }, locale: 'es-ES' })
  const page = await context.newPage()
  await page.goto(`${backend.address}/?platform=android`)
  await signIn(page, 'rosa.camino@miravalle.example')
  await page.getByRole('button', { name: 'Menú' }).waitFor()
  const session = await context.newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowness })
  return page
}

/** Each module that is taken out or in has the processes of the others looked for. */
async function longestFrameOfFiltering(page: Page): Promise<number> {
  await page.getByRole('button', { name: 'Filtros' }).click()
  await page.locator('ion-modal').getByRole('checkbox', { name: 'Onboarding' }).waitFor()
  await page.waitForTimeout(1000)
  return fastest(() => longestFrame(page, 'ion-modal [role=checkbox]', 0))
}

export default async function measureTasks(): Promise<void> {
  const appFolder = resolve('node_modules/.cache/bench/app')
  await build({ mode: 'test', logLevel: 'error', build: { outDir: appFolder, emptyOutDir: true } })
  const backend = await listen({ appFolder })
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium' })

  const small = await pageWith(few, browser, backend)
  const ofFew = await fastestOpening(small, inbox, '.task')
  await small.close()
  const page = await pageWith(many, browser, backend)
  const ofMany = await fastestOpening(page, inbox, '.task')
  const frame = await longestFrameOfFiltering(page)
  await browser.close()
  await backend.stop()

  reportGoal(console.log, `${many} tasks against ${few}, times`, ofMany / ofFew, allowedTimes)
  reportGoal(console.log, 'longest frame while filtering them, ms', frame, allowedFrame)
}
