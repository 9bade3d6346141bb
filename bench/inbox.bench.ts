import { resolve } from 'node:path'
import { chromium, type Page } from 'playwright-core'
import { build } from 'vite'
import { listen } from '../backend/listen.ts'
import { signIn } from '../e2e/app.ts'
import { reportGoal } from './goal.ts'
import { emptyPage, fastest, fastestOpening, longestFrame, opening } from './openings.ts'

const many = 5000
const few = 50
// A request's screen is built anew each time, with a dozen fields.
const allowed = { inbox: 1.5, detail: 4, frame: 100 }
const manager = 'marta.ibanez@miravalle.example'

async function longestFrameOfFiltering(page: Page): Promise<number> {
  await page.locator('ion-segment-button').last().click()
  await page.getByRole('button', { name: 'Filtros' }).click()
  await page.locator('ion-modal').getByRole('button', { name: 'Vacaciones' }).waitFor()
  await page.waitForTimeout(1000)
  const frames: number[] = []
  for (const choice of ['[aria-pressed]', 'ion-checkbox']) {
    for (const index of [0, 1, 2]) {
      frames.push(await fastest(() => longestFrame(page, `ion-modal ${choice}`, index)))
    }
  }
  return Math.max(...frames)
}

export default async function measureInbox(): Promise<void> {
  const appFolder = resolve('node_modules/.cache/bench/inbox-app')
  await build({
    mode: 'test',
    logLevel: 'error',
    plugins: [emptyPage],
    build: { outDir: appFolder, emptyOutDir: true },
  })
  const backend = await listen({ appFolder })
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium' })

  async function pageWith(count: number): Promise<{ page: Page; absence: string }> {
    const context = await browser.newContext({ viewport: { width: 390, height: 780 }, locale: 'es-ES' })
    const page = await context.newPage()
    await page.goto(`${backend.address}/?platform=android`)
    await signIn(page, manager)
    await page.getByRole('button', { name: 'Menú' }).waitFor()
    const own = await page.evaluate(async () => {
      const reply = await fetch('/api/requests?get=true', { method: 'POST' })
      return (await reply.json()) as { _id: string; type: string }[]
    })
    const body = Array.from({ length: count }, (_, index) => {
      const request = own[index % own.length]
      return { ...request, _id: index.toString(16).padStart(24, '0'), is_own: index % 2 === 0 }
    })
    const answer = { method: 'GET', times: 'always' } as const
    backend.control.answer('/api/requests', { ...answer, status: 200, body })
    await opening(page, '#/android/inbox', '[role=listitem]')
    // The list stays as it is: in truth it comes by the hundred.
    backend.control.answer('/api/requests', { ...answer, status: 500 })
    const session = await context.newCDPSession(page)
    await session.send('Emulation.setCPUThrottlingRate', { rate: 4 })
    return { page, absence: own.find(({ type }) => type === 'absence')!._id }
  }

  const small = await pageWith(few)
  const ofFew = await fastestOpening(small.page, '#/android/inbox', '[role=listitem]')
  const detail = await fastestOpening(small.page, `#/android/inbox/absence/${small.absence}`, '.fields')
  const empty = await fastestOpening(small.page, '#/android/my_clockings', '.empty')
  await small.page.close()
  const { page } = await pageWith(many)
  const ofMany = await fastestOpening(page, '#/android/inbox', '[role=listitem]')
  const frame = await longestFrameOfFiltering(page)
  await browser.close()
  await backend.stop()

  const report = console.log
  reportGoal(report, `inbox with ${many} requests against ${few}, times`, ofMany / ofFew, allowed.inbox)
  reportGoal(report, 'a request against an empty page, times', detail / empty, allowed.detail)
  reportGoal(report, 'longest frame while filtering, ms', frame, allowed.frame)
}
