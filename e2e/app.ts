import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core'
import { afterAll, afterEach, beforeAll } from 'vitest'
import { shiftClock } from '../backend/clock.ts'
import { listen, type ListeningBackend } from '../backend/listen.ts'
import { samplePassword } from '../backend/sample/samplePeople.ts'
import { bridge, type BridgedPhone } from './bridge.ts'
import { appFolder } from './buildApp.ts'

export interface OpenOptions extends BrowserContextOptions {
  /** Chooses the layout; tabs when left out. */
  platform?: 'android' | 'ios'
  /** Runs in the page before the app does, for instance to put a scripted phone in its place. */
  before?: string | (() => void)
  /** Its calls leave the page as on this phone, instead of as in a browser. */
  bridged?: BridgedPhone
}

const bridgedRun = process.env.PHONE_BRIDGE as BridgedPhone | undefined

/**
 * What the sample people have (payslips, expenses of this year, holidays) hangs on the day. So whatever today is, the tests
 * begin on this ordinary working day, and so do the backend beside them and the page. From there their clocks run on.
 */
const beginning = new Date('2026-09-16T10:00:00+02:00')
const shift = beginning.getTime() - Date.now()
shiftClock(shift)

/** The app in a real browser of phone size, against a backend of its own for each test file. */
export function useApp() {
  let browser: Browser
  let backend: ListeningBackend

  beforeAll(async () => {
    backend = await listen({ appFolder })
    browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium' })
  })
  afterEach(async () => {
    await Promise.all(browser.contexts().map((context) => context.close()))
    backend.control.reset()
  })
  afterAll(async () => {
    await browser?.close()
    await backend?.stop()
  })

  return {
    get backend() {
      return backend.control
    },
    get address() {
      return backend.address
    },
    async open({ platform, before, bridged, ...options }: OpenOptions = {}): Promise<Page> {
      const context = await browser.newContext({
        viewport: { width: 390, height: 780 },
        locale: 'es-ES',
        timezoneId: 'Europe/Madrid',
        ...options,
      })
      context.setDefaultTimeout(30_000)
      await context.addInitScript(shiftClock, shift)
      const carrier = bridgedRun ?? bridged
      if (carrier) await context.addInitScript(bridge(carrier))
      if (before) await context.addInitScript(before)
      const page = await context.newPage()
      await page.goto(`${backend.address}/${platform ? `?platform=${platform}` : ''}`)
      return page
    },
  }
}

/** From the sign-in screen to the first screen of the session. */
export async function signIn(page: Page, email: string): Promise<void> {
  await page.getByLabel('E-mail').fill(email)
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Tengo contraseña' }).click()
  await page.getByRole('textbox', { name: 'Contraseña' }).fill(samplePassword)
  await page.keyboard.press('Enter')
}

/** Answers the dialog that asks for the code of a second factor. */
export async function enterCode(page: Page, code: string): Promise<void> {
  const field = page.getByRole('textbox', { name: 'Código de verificación' })
  // A tap waits until the dialog stands still, as a user does; while it slides in, the focus moves about.
  await field.click()
  await field.fill(code)
  await field.press('Enter')
}

/** In the inbox, from one's own requests to those of the team; the clocking screen behind it has such a choice too. */
export async function showTeam(page: Page): Promise<void> {
  await page.waitForURL(/\/inbox$/)
  await page.waitForFunction(() => !document.querySelector('ion-loading'))
  const title = page.locator('ion-title', { hasText: 'Trámites' })
  const inbox = page.locator('.ion-page:not(.ion-page-hidden)', { has: title }).last()
  const team = inbox.locator('ion-segment-button', { hasText: 'Equipo' })
  await team.waitFor()
  await team.click()
}

/** Taps a row of the inbox; of a long one only the part around what shows is drawn. */
export async function openRow(page: Page, text: string | RegExp): Promise<void> {
  await page.waitForURL(/\/inbox$/)
  const title = page.locator('ion-title', { hasText: 'Trámites' })
  const list = page.locator('.ion-page:not(.ion-page-hidden)', { has: title }).last().locator('ion-content')
  const row = list.getByRole('listitem').filter({ hasText: text }).first()
  await list.getByRole('listitem').first().waitFor()
  // From the top again after the end: a busy machine may draw a part only once it has been left.
  for (let top = 0; !(await row.isVisible()); top += 400) {
    await list.evaluate(async (content, wanted) => {
      const scroller = await (content as HTMLIonContentElement).getScrollElement()
      scroller.scrollTop = wanted % scroller.scrollHeight
    }, top)
    await page.waitForTimeout(250)
  }
  // While it scrolls, the list takes no taps.
  await row.scrollIntoViewIfNeeded()
  await page.waitForTimeout(250)
  await row.click()
}
