import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { sampleState } from '../backend/sample/sampleState.ts'
import { signIn, useApp } from './app.ts'

const app = useApp()

const screens = [
  'inbox',
  'tasks/inbox',
  'calendar',
  'documents',
  'payroll-list',
  'employee-documents',
  'legal-data',
  'vacation-data',
  'personal-matter',
  'flex-payment',
  'expenses',
]
const addresses: Record<string, string> = {
  vacation: 'inbox/vacation',
  absence: 'inbox/absence',
  sickness: 'inbox/sickness',
  overtime: 'inbox/overtime',
  remoting: 'inbox/remoting',
  ticket: 'inbox/ticket',
  time_sheet: 'time-sheet',
  flex_payment: 'flex-payment',
}

/** The newest stored request of each kind that somebody has filed. */
function requestsOf(email: string): string[] {
  const { store } = sampleState(() => new Date())
  const owner = store.list('employees').find((employee) => employee.email === email)?._id
  const own = store.list('requests').filter(({ employees_id }) => employees_id === owner)
  return Object.entries(addresses).flatMap(([kind, address]) => {
    const found = own.find(({ type, subtype }) => (type === 'expense' ? subtype : type) === kind)
    return found ? `${address}/${found._id}` : []
  })
}

/** What the screen says, its fields included, without the times of day. */
async function textsOf(page: Page, address: string): Promise<string[]> {
  await page.evaluate((hash) => {
    for (const left of document.querySelectorAll('.ion-page')) left.classList.add('left-behind')
    location.hash = hash
  }, `#/android/${address}`)
  const read = () =>
    page.evaluate(() => {
      const shown = [...document.querySelectorAll<HTMLElement>('.ion-page:not(.ion-page-hidden)')].at(-1)
      if (!shown || shown.classList.contains('left-behind')) return ''
      const fields = [...shown.querySelectorAll('input')].filter(({ type }) => type !== 'time')
      return [shown.innerText, ...fields.map(({ value }) => value)].join('\n')
    })
  let text = ''
  const isLoaded = async () => {
    const before = text
    text = await read()
    const isWaiting = await page.locator('ion-loading, ion-progress-bar:visible').count()
    return !isWaiting && text.trim() !== '' && text === before
  }
  await expect.poll(isLoaded, { interval: 500, timeout: 30_000, message: address }).toBe(true)
  return text.replaceAll(/\d?\d:\d\d/g, '').split('\n')
}

test.each([
  ['ana.ruiz@miravalle.example', screens],
  // He has the newer views.
  ['hugo.santos@miravalle.example', ['inbox', 'expenses']],
])(
  'the days that %s sees in Mexico are those of Madrid',
  async (email, ownScreens) => {
    const pages = await Promise.all(
      ['Europe/Madrid', 'America/Mexico_City'].map(async (timezoneId) => {
        const page = await app.open({ platform: 'android', timezoneId })
        // In the afternoon it is the same day in both.
        await page.clock.setSystemTime(new Date(new Date().setUTCHours(15, 0, 0, 0)))
        await signIn(page, email)
        await page.waitForURL(/clocking/)
        return page
      }),
    )
    for (const address of [...ownScreens, ...requestsOf(email)]) {
      const [inMadrid, inMexico] = await Promise.all(pages.map((page) => textsOf(page, address)))
      expect.soft(inMexico, address).toEqual(inMadrid)
    }
  },
  300_000,
)
