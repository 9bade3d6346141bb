/*
 * Measures the clock dialog and the swipe to another week on a slowed processor. The dialog is
 * timed against an empty modal opened in the same page, so that its goal is a ratio and depends
 * less on the machine. The swipe is judged by its longest frame over the runs. Afterwards the same
 * browser and built app go on to the team week, so the browser is closed last.
 */
import { resolve } from 'node:path'
import { chromium, type Page } from 'playwright-core'
import { build } from 'vite'
import { listen } from '../backend/listen.ts'
import { samplePeople } from '../backend/sample/samplePeople.ts'
import { reportGoal } from './goal.ts'
import { allowedFrame, workOf, openClockings, slowness } from './slowPhone.ts'
import { measureTeamWeek } from './teamWeek.ts'

const runs = 7
const allowedRatio = 2

/**
 * Sorts the given array in place. Of seven values it takes index 3, the fourth smallest.
 */
const median = (values: number[]) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)]

/** Milliseconds until a modal stands, opened by a tap on the clock button or empty. */
const openingTime = (page: Page, isEmpty: boolean) =>
  page.evaluate(async (isEmpty) => {
    type Modal = HTMLElement & { component: string; present(): Promise<void>; dismiss(): Promise<boolean> }
    // The listener has to stand before anything is opened, or the event could be missed. It goes
    // away after one modal, so each run waits for its own.
    const opened = new Promise<Modal>((resolve) =>
      document.addEventListener('ionModalDidPresent', (event) => resolve(event.target as Modal), {
        once: true,
      }),
    )
    const start = performance.now()
    if (isEmpty) {
      // The empty modal goes through the same Ionic presentation but has a bare div inside, which
      // leaves the cost of the modal itself.
      const modal = document.createElement('ion-modal') as Modal
      modal.component = 'div'
      document.querySelector('ion-app')!.append(modal)
      void modal.present()
    } else {
      document.querySelector<HTMLElement>('ion-fab-button')!.click()
    }
    const modal = await opened
    const time = performance.now() - start
    // The clock has stopped by now; closing the modal gives the next run a page without one.
    await modal.dismiss()
    // What the dialog has begun to ask the backend comes to its end.
    await new Promise((resolve) => setTimeout(resolve, 1000))
    return time
  }, isEmpty)

/** How long the page at most keeps the screen from moving while a finger brings in the week before. */
async function longestTaskOfSwipe(page: Page): Promise<number> {
  const strip = (await page.locator('.strip').boundingBox())!
  const y = strip.y + strip.height / 2
  const { longest } = await workOf(page, async () => {
    await page.mouse.move(60, y)
    await page.mouse.down()
    // Ten moves from 60 to 330 in steps of 30. The finger goes right, which brings in the earlier
    // week.
    for (let x = 60; x <= 330; x += 30) await page.mouse.move(x, y)
    await page.mouse.up()
    // Still inside the measured work, so that what follows the release is counted as well.
    await page.waitForTimeout(1000)
  })
  return longest
}

export default async function measureClocking(): Promise<void> {
  const appFolder = resolve('node_modules/.cache/bench/app')
  await build({ logLevel: 'error', build: { outDir: appFolder, emptyOutDir: true } })
  const backend = await listen({ appFolder })
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium' })
  const page = await openClockings(browser, backend.address, samplePeople[0].email)

  // A first opening whose time is thrown away, so that one-time loading does not weigh on the
  // runs.
  await openingTime(page, false)
  const dialogs: number[] = []
  const empties: number[] = []
  for (let run = 0; run < runs; run++) {
    // Both kinds take turns, so a machine that slows down midway affects them alike.
    dialogs.push(await openingTime(page, false))
    empties.push(await openingTime(page, true))
  }
  console.log(
    `clock dialog ${median(dialogs).toFixed(0)} ms, empty modal ${median(empties).toFixed(0)} ms, ` +
      `on a processor slowed ${slowness} times`,
  )
  // A dialog of 120 ms against an empty modal of 80 ms gives 1.5, which is within the allowed 2.
  reportGoal(console.log, 'clock dialog, in empty modals', median(dialogs) / median(empties), allowedRatio)

  const frames: number[] = []
  for (let run = 0; run < runs; run++) frames.push(await longestTaskOfSwipe(page))
  reportGoal(
    console.log,
    'longest frame of a swipe to another week, in ms',
    Math.max(...frames),
    allowedFrame,
  )

  await page.context().close()
  // This backend is done with before the team week is measured; the browser is handed on.
  await backend.stop()
  await measureTeamWeek(browser, appFolder)
  await browser.close()
}
