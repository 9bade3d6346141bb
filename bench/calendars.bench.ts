/*
 * Measures how long the screen stands still while somebody swipes to the next month of a large
 * company's calendar and to the next week of a schedule. The app is built first, then served by
 * the backend with its sample people and opened in Chromium. For each view, longestFrame goes
 * there once and swipes on from period to period, and the worst frame is held against the allowed
 * one.
 */
import { resolve } from 'node:path'
import { chromium, type Page } from 'playwright-core'
import { build } from 'vite'
import { listen } from '../backend/listen.ts'
import { samplePeople } from '../backend/sample/samplePeople.ts'
import { reportGoal } from './goal.ts'
import { allowedFrame, openClockings, workOf } from './slowPhone.ts'

const people = 1000
const runs = 5

/** A finger brings in what comes next, and the screen is read until it stands there. */
async function swipeOn(page: Page, strip: string, isThere: () => boolean): Promise<void> {
  const { x, y, width, height } = (await page.locator(strip).filter({ visible: true }).boundingBox())!
  const middle = y + height / 2
  await page.mouse.move(x + width - 30, middle)
  await page.mouse.down()
  // The finger moves left in nine steps. On a strip 400 wide that starts at 0, it is put down at
  // 370 and passes 360, 320 and so on to 40.
  for (let part = 9; part > 0; part--) await page.mouse.move(x + (width * part) / 10, middle)
  await page.mouse.up()
  await page.waitForTimeout(500)
  // The pause before this matters: right after the release the old view may still meet the
  // condition.
  await page.waitForFunction(isThere)
  await page.waitForTimeout(500)
}

/** How long the page at most keeps the screen from moving on the way to what comes next. */
async function longestFrame(page: Page, address: string, isThere: () => boolean): Promise<number> {
  // Changing the hash moves within the loaded app, so the session lasts and no reload is measured.
  await page.evaluate((hash) => (location.hash = hash), address)
  await page.waitForTimeout(1000)
  await page.waitForFunction(isThere)
  const frames: number[] = []
  for (let run = 0; run < runs; run++) {
    const { longest } = await workOf(page, () => swipeOn(page, '.ion-page .window', isThere))
    frames.push(longest)
  }
  console.log(`each time ${frames.map((frame) => frame.toFixed(0)).join(', ')} ms`)
  // The worst run counts, not the middle one, because a single long frame is what a person
  // notices.
  return Math.max(...frames)
}

export default async function measureCalendars(): Promise<void> {
  const appFolder = resolve('node_modules/.cache/bench/app')
  await build({ logLevel: 'error', build: { outDir: appFolder, emptyOutDir: true } })
  const backend = await listen({ appFolder, people })
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium' })
  const page = await openClockings(browser, backend.address, samplePeople[0].email)

  // A month counts as there once the visible page shows no spinner.
  const month = await longestFrame(
    page,
    '#/tabs/calendar',
    () => !document.querySelector('.ion-page:not(.ion-page-hidden) [role=status] ion-spinner'),
  )
  reportGoal(
    console.log,
    `longest frame on the way to the next month of ${people} people, in ms`,
    month,
    allowedFrame,
  )

  // A week counts as there once the page that is not inert holds at least seven entries.
  const week = await longestFrame(
    page,
    '#/tabs/profile-shifts',
    () =>
      document.querySelectorAll('.ion-page:not(.ion-page-hidden) .page:not([inert]) .plans > *').length >= 7,
  )
  reportGoal(
    console.log,
    "longest frame on the way to the next week of one's schedule, in ms",
    week,
    allowedFrame,
  )
  await browser.close()
  await backend.stop()
}
