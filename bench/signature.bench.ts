import { resolve } from 'node:path'
import { chromium, type Page } from 'playwright-core'
import { build } from 'vite'
import { listen } from '../backend/listen.ts'
import { samplePeople } from '../backend/sample/samplePeople.ts'
import { requestsOf } from '../e2e/phone.ts'
import { reportGoal } from './goal.ts'
import { openClockings, workOf } from './slowPhone.ts'

/** Milliseconds; with a longer one the line would visibly lag behind the finger. */
const allowedFrame = 50
const strokes = 8

type Area = { x: number; y: number; width: number; height: number }

/** A signature of loops, drawn without a pause. */
async function sign(page: Page, { x, y, width, height }: Area): Promise<void> {
  const place = (part: number, stroke: number) =>
    [
      x + width * (0.1 + 0.8 * part),
      y + height * (0.4 + 0.15 * Math.sin(part * 40 + stroke)) + stroke * 4,
    ] as const
  for (let stroke = 0; stroke < strokes; stroke++) {
    await page.mouse.move(...place(0, stroke))
    await page.mouse.down()
    for (let part = 0; part < 1; part += 0.02) await page.mouse.move(...place(part, stroke))
    await page.mouse.up()
  }
}

export default async function measureSignature(): Promise<void> {
  const appFolder = resolve('node_modules/.cache/bench/app')
  await build({ logLevel: 'error', build: { outDir: appFolder, emptyOutDir: true } })
  const backend = await listen({ appFolder })
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium' })
  const [{ email }] = samplePeople
  const page = await openClockings(browser, backend.address, email)

  const [id] = await requestsOf(backend.address, email, 'signature', 'Protección de datos')
  await page.evaluate((hash) => (location.hash = hash), `#/tabs/inbox/signature/${id}`)
  await page.getByRole('button', { name: 'Revisar documento antes de firmar' }).click()
  await page.locator('ion-modal').getByRole('button', { name: 'Cerrar' }).click()
  await page.getByRole('button', { name: 'Firmar', exact: true }).click()
  const area = (await page.locator('ion-modal canvas').boundingBox())!
  // The browser's remote control loads its own tools with the first movements, and then tidies up.
  await sign(page, area)
  await page.locator('ion-modal').getByRole('button', { name: 'Borrar' }).click()
  await page.waitForTimeout(8000)

  const { longest } = await workOf(page, () => sign(page, area))
  reportGoal(console.log, 'longest frame while a signature is drawn, in ms', longest, allowedFrame)
  await browser.close()
  await backend.stop()
}
