import type { Page } from 'playwright-core'
import type { Plugin } from 'vite'

/** Puts a page with nothing on it in the place of one of the app's, to compare with. */
export const emptyPage: Plugin = {
  name: 'empty-page',
  enforce: 'pre',
  load: (id) =>
    id.endsWith('templates/profile/my_clockings_data.vue')
      ? `<script setup>
          import { IonContent, IonPage } from '@ionic/vue'
          import ScreenHeader from '@/widgets/screen/ScreenHeader.vue'
        </script>
        <template><IonPage><ScreenHeader title="" /><IonContent><p class="empty">-</p></IonContent></IonPage></template>`
      : undefined,
}

/** Milliseconds from the change of address until something of the new screen has been painted. */
export const opening = (page: Page, address: string, drawn: string) =>
  page.evaluate(
    ([hash, content]) =>
      new Promise<number>((done) => {
        const shown = `.ion-page:not(.ion-page-hidden):not(.ion-page-invisible) > ion-content ${content}`
        const start = performance.now()
        location.hash = hash
        const look = () => {
          const isThere = location.hash === hash && document.querySelector(shown)
          requestAnimationFrame(isThere ? () => setTimeout(() => done(performance.now() - start)) : look)
        }
        requestAnimationFrame(look)
      }),
    [address, drawn],
  )

const runs = 7

/** Whatever else the machine does only adds time, so the fastest run is the true one. */
export async function fastest(work: () => Promise<number>): Promise<number> {
  const times: number[] = []
  for (let run = 0; run < runs; run++) times.push(await work())
  return Math.min(...times)
}

export async function fastestOpening(page: Page, address: string, drawn: string): Promise<number> {
  const open = async () => {
    await opening(page, '#/android/profile', '.person')
    await page.waitForTimeout(500)
    const time = await opening(page, address, drawn)
    await page.waitForTimeout(500)
    return time
  }
  // The first time the screen's code is loaded, too.
  await open()
  return fastest(open)
}

/** The longest time without a new picture after something has been tapped. */
export const longestFrame = (page: Page, selector: string, index: number) =>
  page.evaluate(
    ([wanted, place]) =>
      new Promise<number>((done) => {
        let longest = 0
        const start = performance.now()
        let last = start
        const tick = () => {
          const now = performance.now()
          longest = Math.max(longest, now - last)
          last = now
          if (now - start < 400) requestAnimationFrame(tick)
          else done(longest)
        }
        requestAnimationFrame(tick)
        document.querySelectorAll<HTMLElement>(wanted)[place].click()
      }),
    [selector, index] as const,
  )
