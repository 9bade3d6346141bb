import { resolve } from 'node:path'
import { chromium } from 'playwright-core'
import { build } from 'vite'
import { listen } from '../backend/listen.ts'
import { signIn } from '../e2e/app.ts'
import { reportGoal } from './goal.ts'
import { emptyPage, opening } from './openings.ts'
import { slowness, workOf } from './slowPhone.ts'

const allowed = 2
const runs = 15

/** The way from one section to the profile, against the way from there to a page with nothing on it. */
export default async function measureProfile(): Promise<void> {
  const appFolder = resolve('node_modules/.cache/bench/profile-app')
  const outDir = { outDir: appFolder, emptyOutDir: true }
  await build({ mode: 'test', logLevel: 'error', plugins: [emptyPage], build: outDir })
  const backend = await listen({ appFolder })
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium' })
  const context = await browser.newContext({ viewport: { width: 390, height: 780 }, locale: 'es-ES' })
  const page = await context.newPage()
  await page.goto(`${backend.address}/?platform=android`)
  await signIn(page, 'ana.ruiz@miravalle.example')
  await page.getByRole('button', { name: 'Menú' }).waitFor()
  const session = await context.newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowness })

  /** What the processor does until the screen stands; other programs on the machine do not count. */
  async function workOfOpening(address: string, drawn: string): Promise<number> {
    await opening(page, '#/android/inbox', '[role=listitem]')
    await page.waitForTimeout(500)
    const { total } = await workOf(page, () => opening(page, address, drawn))
    await page.waitForTimeout(500)
    return total
  }
  const openProfile = () => workOfOpening('#/android/profile', '.person')
  const openEmpty = () => workOfOpening('#/android/my_clockings', '.empty')
  // The first time the screens' code is loaded, too.
  await openProfile()
  await openEmpty()
  // By turns, so that a busy moment of the machine weighs on both.
  const times = { profile: Infinity, empty: Infinity }
  for (let run = 0; run < runs; run++) {
    times.profile = Math.min(times.profile, await openProfile())
    times.empty = Math.min(times.empty, await openEmpty())
  }
  await browser.close()
  await backend.stop()

  const { profile, empty } = times
  console.log(`profile ${profile.toFixed(0)} ms, empty page ${empty.toFixed(0)} ms`)
  reportGoal(console.log, 'the profile against an empty page, times', profile / empty, allowed)
}
