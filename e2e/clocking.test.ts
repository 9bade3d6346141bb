/*
 * Clocks an employee in and out in the app opened as a phone, and checks that the clocking is
 * stored once and its outcome told even when the network, the server or the session fails in
 * between. The tests open the app through openAgain at the position of a factory and set up
 * failures beforehand, with page.route for a missing network and app.backend.answer for an odd
 * reply. Then they compare the screen with the calls that the backend has received.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { shiftClock } from '../backend/clock.ts'
import { signIn, useApp } from './app.ts'
import { openAgain } from './phone.ts'

const app = useApp()
const ana = 'ana.ruiz@miravalle.example'
const factory = { latitude: 40.3083, longitude: -3.7327, accuracy: 12 }

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const clockings = (page: Page) => page.locator('ion-content .row')
/**
 * A clocking begins with a POST and ends with a PUT, so counting the POSTs tells how often a
 * beginning was sent.
 */
const saves = () => app.backend.received('/api/requests').filter(({ method }) => method === 'POST')

test('who clocks in and out is told so once it is stored, and stored once', async () => {
  const page = await openAgain(app, ana, { platform: 'ios', position: factory })
  await button(page, 'Entrada').click()
  await page.getByText('Fichando en Fábrica de Getafe').waitFor()
  await page.getByLabel('Notas').fill('Inventario')

  // Without a network the dialog stays, with what was typed.
  await page.route('**/api/**', (route) => route.abort('internetdisconnected'))
  await button(page, 'Confirmar entrada').click()
  await page.getByText('Ha ocurrido un error').waitFor()
  expect(await page.getByLabel('Notas').inputValue()).toBe('Inventario')
  await page.unroute('**/api/**')

  // This time only the answer is lost, and the browser itself may send the call again.
  app.backend.answer('/api/requests', { method: 'POST', drop: 'reply' })
  // Two things could store the clocking twice here: the second click, and another try by an app
  // that never got its answer. A single row must come of it.
  await button(page, 'Confirmar entrada').dblclick()
  await button(page, 'Salida').waitFor()
  await page.getByText('guardado correctamente').waitFor()
  expect(await clockings(page).count()).toBe(1)
  // The aborted attempt never reached the backend, so the first POST on its record belongs to the
  // attempt after the network came back.
  expect(saves()[0].body).toMatchObject({
    subtype: 'auto',
    data: { description: 'Inventario', start_location_match: { name: 'Fábrica de Getafe' } },
  })

  await button(page, 'Salida').click()
  await button(page, 'Completar salida').click()
  await button(page, 'Entrada').waitFor()
  expect(await clockings(page).count()).toBe(1)
  const [end] = app.backend
    .received()
    .filter(({ method }) => method === 'PUT')
    .slice(-1)
  expect(end.query.action).toBe('close_employee')
})

test('a clock in whose answer got lost is told as stored, also where its record cannot be read', async () => {
  const page = await openAgain(app, ana, { platform: 'ios', position: factory })
  await button(page, 'Entrada').click()
  app.backend.answer('/api/requests', { method: 'POST', drop: 'reply' })
  // Single records cannot be read for the rest of the test, so the app has to learn in another way
  // that the clocking was stored.
  app.backend.answer('/api/requests/*', { method: 'GET', status: 500, times: 'always' })
  await button(page, 'Confirmar entrada').click()
  await page.getByText('guardado correctamente').waitFor()
  await button(page, 'Salida').waitFor()
  expect(await clockings(page).count()).toBe(1)
})

test('who comes back to the app hours after clocking in sees them counted', async () => {
  const page = await openAgain(app, ana, { platform: 'ios', position: factory })
  await button(page, 'Entrada').click()
  await button(page, 'Confirmar entrada').click()
  await button(page, 'Salida').waitFor()
  // Playwright sends the function to the page as source text, so shiftClock can use nothing from
  // its own module there. The argument moves the clock by 3 × 3,600,000 ms, three hours.
  await page.evaluate(shiftClock, 3 * 3_600_000)
  // The page was never really hidden, so the event that a return to the app would bring is sent by
  // hand. The time counted, three hours less part of the break, must then lie between 2h 50m and
  // 2h 59m.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  // Part of the day's break is taken off.
  await page.getByText(/^2h 5\dm$/).waitFor()
})

test('a clocking begun on another phone is ended, and a refusal is explained', async () => {
  const page = await openAgain(app, ana, { platform: 'android', position: factory })
  // This page has to settle on Entrada before the other one clocks in. Otherwise it could already
  // know of the running clocking, and nothing out of date would be tested.
  await button(page, 'Entrada').waitFor()
  const other = await openAgain(app, ana, { platform: 'android', position: factory })
  await button(other, 'Entrada').click()
  await button(other, 'Confirmar entrada').click()
  await button(other, 'Salida').waitFor()

  await button(page, 'Entrada').click()
  await button(page, 'Completar salida').waitFor()
  app.backend.answer('/api/requests/*', {
    method: 'PUT',
    status: 400,
    body: { code: 'clocking_future_dates' },
  })
  await button(page, 'Completar salida').click()
  await page.getByText('fichar en el futuro').waitFor()
  // A refused end leaves the clocking running, so after closing the dialog the screen must offer
  // Salida.
  await button(page, 'Cerrar').click()
  await button(page, 'Salida').waitFor()
})

test('a clock in on a day of vacation can be forced', async () => {
  const page = await openAgain(app, ana, { platform: 'ios', position: factory })
  const events = [{ request_type: 'vacation', request_id: 'a' }]
  const conflicts = [{ type: 'existing_vacation', can_be_forced: true, events }]
  // This refusal serves one call. The second POST, sent by Guardar igualmente with force_conflict,
  // reaches the backend's usual answer and is stored.
  app.backend.answer('/api/requests', { method: 'POST', status: 400, body: { type: 400, conflicts } })
  await button(page, 'Entrada').click()
  await button(page, 'Confirmar entrada').click()
  await button(page, 'Guardar igualmente').click()
  await button(page, 'Salida').waitFor()
  expect(saves().map(({ body }) => (body as { force_conflict?: boolean }).force_conflict)).toEqual([
    undefined,
    true,
  ])
})

test('notes for a clock in outlive the session', async () => {
  const page = await openAgain(app, ana, { platform: 'ios', position: factory })
  await button(page, 'Entrada').click()
  await page.getByLabel('Notas').fill('Inventario')
  app.backend.endSessions()
  await button(page, 'Confirmar entrada').click()

  // The ended session has to take the dialog away first; signing in while it is still in the page
  // would be too early.
  await page.waitForFunction(() => !document.querySelector('ion-modal'))
  await signIn(page, ana)
  await button(page, 'Entrada').click()
  expect(await page.getByLabel('Notas').inputValue()).toBe('Inventario')
})
