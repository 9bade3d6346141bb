import type { Page } from 'playwright-core'
import { afterEach, expect, test, vi } from 'vitest'
import { useApp } from './app.ts'
import { earlierSignIn, phone } from './phone.ts'

const app = useApp()
afterEach(() => void vi.useRealTimers())

const ivan = 'ivan.duarte@miravalle-logistica.example'
const warehouse = { latitude: 40.4237, longitude: -3.5406, accuracy: 12 }
/** Of the clock in Madrid, in March 2026: the 8th is a Sunday. */
const at = (day: number, time: string) => new Date(`2026-03-0${day}T${time}:00+01:00`)

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

/** His shift from 22:00 to 06:00 with a break at two, and a clocking typed by hand for Sunday morning. */
async function workSundayNight(): Promise<void> {
  const { backup, storageState } = await earlierSignIn(app.address, ivan)
  const [{ name, value }] = storageState.cookies
  const call = async (path: string, method = 'GET', body?: object) => {
    const headers = { cookie: `${name}=${value}`, 'content-type': 'application/json' }
    const reply = await fetch(`${app.address}/api/${path}`, { method, headers, body: JSON.stringify(body) })
    expect(reply.status).toBe(200)
    return (await reply.json()) as { _id: string }[]
  }
  const [employee] = await call(`employees?email=${ivan}`)
  const shift = {
    _id: 'night',
    name: 'Noche',
    start: at(8, '22:00'),
    end: at(9, '06:00'),
    tz: 'Europe/Madrid',
  }
  await call(`employees/${employee._id}`, 'PUT', { ...employee, shifts: [shift] })
  for (const [subtype, startDate, stopDate] of [
    ['manual', at(8, '10:00'), at(8, '11:00')],
    ['auto', at(8, '22:00'), at(9, '02:00')],
    ['auto', at(9, '02:30')],
  ]) {
    const clocking = { type: 'clocking', subtype, companies_id: backup.companyID, employees_id: employee._id }
    await call('requests', 'POST', { ...clocking, data: { startDate, stopDate } })
  }
}

/** Runs inside the page: its clock stands still, so that a slow machine shows the same times. */
function stopClock(moment: number): void {
  const now = () => moment
  globalThis.Date = new Proxy(Date, {
    construct: (RealDate, given) => Reflect.construct(RealDate, given.length ? given : [moment]) as Date,
    get: (RealDate, name) => (name === 'now' ? now : Reflect.get(RealDate, name)),
  })
}

async function openAtThree(email: string): Promise<Page> {
  const { backup, storageState } = await earlierSignIn(app.address, email)
  const script = phone({ platform: 'ios', position: warehouse, backup })
  return app.open({ storageState, before: `(${stopClock})(${at(9, '03:00').getTime()});${script}` })
}

test('who is back from the break of his Sunday night can clock out on Monday, where both halves are listed', async () => {
  vi.useFakeTimers({ now: at(9, '03:00'), toFake: ['Date'] })
  app.backend.reset()
  await workSundayNight()

  const page = await openAtThree(ivan)
  const times = page.locator('ion-content .row .times')
  await button(page, 'Salida').click()
  await button(page, 'Completar salida').click()
  await button(page, 'Entrada').waitFor()
  await expect.poll(() => times.allTextContents()).toEqual(['02:30 - 03:00', '00:00 - 02:00'])

  // His manager sees the same, and nothing of Sunday.
  const manager = await openAtThree('ernesto.lara@miravalle-logistica.example')
  await manager.locator('ion-segment-button').filter({ hasText: 'Equipo' }).click()
  await manager.locator('ion-content').getByText('Iván Duarte Molero').waitFor()
  expect(await manager.getByText(/\d\d:\d\d - \d\d:\d\d/).allTextContents()).toEqual([
    '00:00 - 02:00',
    '02:30 - 03:00',
  ])
  await button(manager, 'Validar').click()
  const waiting = manager.locator('ion-modal .when')
  await waiting.first().waitFor()
  expect(await waiting.allTextContents()).toEqual(['02:30 - 03:00'])
})
