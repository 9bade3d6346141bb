/*
 * Covers clockings that are typed, corrected, canceled or confirmed by hand, and next to them the
 * history and the kiosk's code. A test opens the app through openAgain, and openDay then brings it
 * to the screen of one day by changing the address. Where a clocking of a certain age is needed,
 * oldClocking stores it by direct calls before the app opens. What the dialogs send is checked
 * through saves, which picks the calls of one method from the backend's record.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { madrid, workingDay } from '../backend/clock.ts'
import { useApp } from './app.ts'
import { earlierSignIn, openAgain } from './phone.ts'

const app = useApp()

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const rows = (page: Page) => page.locator('ion-content .row')
/**
 * The prefix takes in both the address of the list, where new clockings are posted, and those of
 * single records, which get the PUTs.
 */
const saves = (method: string) =>
  app.backend.received().filter((call) => call.method === method && call.address.startsWith('/api/requests'))

/** As the address of a screen leads to it, once the session has been loaded. */
async function goTo(page: Page, address: string, layout = 'tabs'): Promise<void> {
  // Attached is enough, since openDay also calls this while the profile is showing and the week
  // need not be visible then.
  await page.locator('.week').first().waitFor({ state: 'attached' })
  // Only the part after # changes, so the app moves to another screen without being loaded again.
  await page.evaluate((hash) => location.assign(hash), `#/${layout}/${address}`)
}

/** A day of Ana's, whichever week it is in. */
async function openDay(page: Page, date: Date, layout = 'tabs'): Promise<void> {
  // getMonth counts from 0, and the address takes it like that: a day in March is asked for with
  // month=2.
  const [year, month, day] = [date.getFullYear(), date.getMonth(), date.getDate()]
  // The screen looks at its address when it is entered.
  await goTo(page, 'profile', layout)
  // The name proves that the profile has really been entered. Without this wait the two changes of
  // address could follow each other so quickly that the clocking screen is never left.
  await page.getByText('Ana Ruiz Gil').waitFor()
  await goTo(page, `clocking?year=${year}&month=${month}&day=${day}&team=false`, layout)
  // One word, the number and a space must open the button's name, so for day 5 "lunes 5 " fits
  // while "lunes 15 " and "lunes 25 " do not.
  await page.getByRole('button', { name: new RegExp(`^\\S+ ${day} `) }).click()
}

/** A day of the past without clockings, whatever today is. */
async function openLastSunday(page: Page, layout = 'tabs'): Promise<void> {
  const sunday = new Date()
  // On a Wednesday getDay() gives 3 and the date goes back three days. On a Sunday it gives 0,
  // which 7 replaces, so the result is the Sunday before and never today. A date of 0 or less runs
  // over into the previous month.
  sunday.setDate(sunday.getDate() - (sunday.getDay() || 7))
  await openDay(page, sunday, layout)
}

test('a forgotten clocking is typed once, corrected and canceled', async () => {
  const page = await openAgain(app, 'ana.ruiz@miravalle.example', { platform: 'ios' })
  await openLastSunday(page)
  await button(page, 'Añadir').click()
  await page.getByLabel('Notas').fill('Guardia')

  await page.route('**/api/**', (route) => route.abort('internetdisconnected'))
  await button(page, 'Enviar').click()
  await page.getByText('Ha ocurrido un error').waitFor()
  expect(await page.getByLabel('Notas').inputValue()).toBe('Guardia')
  await page.unroute('**/api/**')

  // Only the answer is lost.
  app.backend.answer('/api/requests', { method: 'POST', drop: 'reply' })
  await button(page, 'Enviar').dblclick()
  await page.getByText('guardado correctamente').waitFor()
  // Neither the second click nor the try after the lost answer may add another row.
  expect(await rows(page).count()).toBe(1)

  await rows(page).click()
  await page.getByLabel('Hora de fin').fill('14:30')
  await page.getByLabel('Notas').fill('Guardia de mañana')
  await button(page, 'Enviar').click()
  await page.getByText('09:00 - 14:30').waitFor()
  // Correcting and canceling both go out as PUT; only the action in the query, save or cancel,
  // tells them apart.
  expect(saves('PUT').map(({ query }) => query.action)).toContain('save')

  await rows(page).click()
  await page.locator('ion-modal').getByRole('button', { name: 'Cancelar' }).click()
  await page.locator('ion-alert').getByRole('button', { name: 'Sí' }).click()
  await page.getByText('Cancelado').waitFor()
  expect(saves('PUT').at(-1)!.query.action).toBe('cancel')
})

test('a refused clocking is not taken for what begins at the same moment', async () => {
  const page = await openAgain(app, 'ana.ruiz@miravalle.example', { platform: 'ios' })
  // Hours of that afternoon have been reported.
  await openDay(page, new Date(madrid(workingDay(new Date(), -1), '12:00')))
  await button(page, 'Añadir').click()
  // The end is typed first, so that 16:00 already lies before it when the start is filled in.
  await page.getByLabel('Hora de fin').fill('18:00')
  await page.getByLabel('Hora de inicio').fill('16:00')
  const events = [{ request_type: 'vacation', request_id: 'a' }]
  const conflicts = [{ type: 'existing_vacation', can_be_forced: false, events }]
  // The hours reported for that afternoon begin at 16:00 as well, the very start typed here. If
  // the app took any record with that start for its own, it would report this refused clocking as
  // stored; instead the error must show and the dialog keep its values. The conflict cannot be
  // forced, so no second try is offered.
  app.backend.answer('/api/requests', { method: 'POST', status: 400, body: { type: 400, conflicts } })
  await button(page, 'Enviar').click()
  await page.getByText('Ha ocurrido un error').waitFor()
  expect(await page.getByLabel('Hora de inicio').inputValue()).toBe('16:00')
})

/** A clocking typed by hand so many days ago. */
async function oldClocking(email: string, days: number): Promise<Date> {
  // The session of an earlier sign-in is borrowed: its first cookie goes with the direct calls
  // below, which pass by the browser altogether.
  const { backup, storageState } = await earlierSignIn(app.address, email)
  const [{ name, value }] = storageState.cookies
  const at = (hour: number) => {
    // Whole days are taken off now, and then the hour is fixed in UTC. In Madrid 18:00 UTC is
    // 19:00 or 20:00, still the same date, so openDay finds the clocking on the day returned.
    const date = new Date(Date.now() - days * 86_400_000)
    date.setUTCHours(hour, 0, 0, 0)
    return date
  }
  const reply = await fetch(`${app.address}/api/employees?companies_id=${backup.companyID}`, {
    headers: { cookie: `${name}=${value}` },
  })
  const people = (await reply.json()) as { _id: string; email: string }[]
  // force_conflict keeps other records of that day from getting in the way. The name of the
  // workplace is what the tests look for to find the row again.
  const clocking = {
    type: 'clocking',
    subtype: 'manual',
    employees_id: people.find((person) => person.email === email)?._id,
    force_conflict: true,
    data: { startDate: at(18), stopDate: at(19), start_location_match: { name: 'Fichaje de guardia' } },
  }
  await fetch(`${app.address}/api/requests?action=save&companies_id=${backup.companyID}`, {
    method: 'POST',
    headers: { cookie: `${name}=${value}`, 'content-type': 'application/json' },
    body: JSON.stringify(clocking),
  })
  return at(18)
}

test('a workplace that is picked while the notes are being stored is stored, too', async () => {
  const ana = 'ana.ruiz@miravalle.example'
  // Stored before the app is opened, so that the clocking is there when the app loads its data.
  const day = await oldClocking(ana, 2)
  const page = await openAgain(app, ana, { platform: 'ios' })
  await openDay(page, day)
  await rows(page).filter({ hasText: 'Fichaje de guardia' }).click()
  await page.getByLabel('Notas').fill('Guardia')
  // The PUT with the notes is held for two seconds. Meanwhile the list of workplaces opens, and
  // the place is clicked only after the toast has told that the notes are stored. The answer to
  // the first save must therefore not disturb the choice, which has to go out in a later PUT.
  app.backend.answer('/api/requests/*', { method: 'PUT', delay: 2000 })
  await page.getByRole('button', { name: 'Ubic. de entrada' }).click()
  const place = page.getByRole('button', { name: 'Almacén de Coslada' })
  await place.waitFor()
  await page.getByText('guardado correctamente').waitFor()
  await place.click()
  await expect.poll(() => JSON.stringify(saves('PUT').at(-1)!.body)).toContain('Almacén de Coslada')
})

test('notes and tasks are added to a clocking that is too old to be changed', async () => {
  const ana = 'ana.ruiz@miravalle.example'
  // Forty days make the clocking read-only, unlike the two days of the test above.
  const day = await oldClocking(ana, 40)
  const page = await openAgain(app, ana, { platform: 'ios' })
  await openDay(page, day)
  await rows(page).filter({ hasText: 'Fichaje de guardia' }).click()
  await page.getByText('Solo lectura').waitFor()
  expect(await page.getByLabel('Hora de fin').isDisabled()).toBe(true)

  await page.locator('ion-modal').getByText('Tareas').click()
  await page.getByLabel('Añadir tarea').fill('Inventario')
  await button(page, 'Cerrar').click()
  await page.getByLabel('Notas').fill('Guardia')
  await button(page, 'Enviar').click()
  await page.locator('ion-modal').waitFor({ state: 'detached' })
  // Task and notes may go out in separate PUTs, so the bodies of all of them are searched
  // together.
  const sent = JSON.stringify(saves('PUT').map(({ body }) => body))
  expect(sent).toContain('Inventario')
  expect(sent).toContain('Guardia')
})

test('hours that were reported stand among the clockings, and are none', async () => {
  const page = await openAgain(app, 'ana.ruiz@miravalle.example', { platform: 'ios' })
  // Noon in Madrid keeps the date the same for openDay, which reads it in the time zone of the
  // test run, unless that zone is very far away.
  await openDay(page, new Date(madrid(workingDay(new Date(), -1), '12:00')))
  expect(await rows(page).filter({ hasText: '16:00 - 18:00' }).isDisabled()).toBe(true)
})

test('the phone’s back button stores what was typed, also while a toast is showing', async () => {
  const page = await openAgain(app, 'ana.ruiz@miravalle.example', { platform: 'android' })
  // Sends the event that Cordova raises on the document when the hardware button is pressed.
  const goBack = () => page.evaluate(() => document.dispatchEvent(new Event('backbutton')))
  await openLastSunday(page, 'android')
  await button(page, 'Añadir').click()
  await button(page, 'Enviar').click()
  await page.getByText('guardado correctamente').waitFor()
  await rows(page).click()
  await page.getByLabel('Notas').fill('Guardia')

  await page.route('**/api/**', (route) => route.abort('internetdisconnected'))
  // Without a network the notes cannot be stored, so the dialog has to stay open for the second
  // press, which stores them and closes it.
  await goBack()
  await page.getByText('error al actualizar').waitFor()
  await page.unroute('**/api/**')
  // The wheel, which fades out meanwhile, holds the button.
  await page.locator('ion-loading').waitFor({ state: 'detached' })
  await goBack()
  await page.locator('ion-modal').waitFor({ state: 'detached' })
  // In a patch a list with a single entry stands for a value that was not there before; the
  // clocking had been stored without notes.
  expect(saves('PUT').at(-1)!.body).toMatchObject({ _patch: { data: { description: ['Guardia'] } } })

  // A line that hangs holds nobody.
  await rows(page).click()
  await page.getByLabel('Notas').fill('Sin respuesta')
  // The PUT is held for a minute, so the app has to offer a way out by itself instead of waiting
  // for the answer.
  app.backend.answer('/api/requests/*', { method: 'PUT', delay: 60_000 })
  await goBack()
  await page.locator('ion-alert').getByRole('button', { name: 'Descartar' }).click()
  await page.locator('ion-modal').waitFor({ state: 'detached' })
})

test('of the proposed clockings only the ticked ones are confirmed', async () => {
  const page = await openAgain(app, 'hugo.santos@miravalle.example', { platform: 'ios' })
  await button(page, 'Confirmar fichajes atrasados').click()
  await page.getByRole('checkbox').first().click()
  app.backend.answer('/api/requests', { method: 'POST', drop: 'reply' })
  await page.getByRole('button', { name: /^Validar/ }).click()
  await page.locator('ion-alert').getByRole('button', { name: 'Sí' }).click()
  await page.getByText('creado correctamente').waitFor()
  // Proposals travel as a list in a single POST, even when there is only one. Its answer was
  // dropped, and still the app has to find out that they were created.
  const [{ body }] = saves('POST')
  expect(body).toMatchObject([{ subtype: 'manual', virtually_confirmed: true }])
  expect(body).toHaveLength(1)

  await button(page, 'Confirmar fichajes atrasados').click()
  // count() reads at once, so the list must have appeared before it is counted; the one checkbox
  // left is the proposal that was not confirmed.
  await page.getByRole('checkbox').first().waitFor()
  expect(await page.getByRole('checkbox').count()).toBe(1)
})

test('proposals that could not be read again are not taken for stored ones', async () => {
  const page = await openAgain(app, 'hugo.santos@miravalle.example', { platform: 'ios' })
  await button(page, 'Confirmar fichajes atrasados').click()
  await page.getByRole('checkbox').first().click()
  // The choice survives a failed attempt, so a second try needs only these two clicks and no new
  // tick.
  const confirm = async () => {
    await page.getByRole('button', { name: /^Validar/ }).click()
    await page.locator('ion-alert').getByRole('button', { name: 'Sí' }).click()
  }
  await page.route('**/api/**', (route) => route.abort('internetdisconnected'))
  await confirm()
  await page.locator('ion-toast').getByText('Inténtalo de nuevo').waitFor()
  await page.unroute('**/api/**')

  app.backend.endSessions()
  await confirm()
  await page.getByLabel('E-mail').waitFor()
  expect(await page.getByText('creado correctamente').count()).toBe(0)
  // The aborted attempt cannot have reached the backend, and the one after the end of the session
  // must not have left a POST there either.
  expect(saves('POST')).toEqual([])
})

test('the employee finds a clocking of his in the history of any month', async () => {
  const page = await openAgain(app, 'hugo.santos@miravalle.example', { platform: 'ios' })
  await goTo(page, 'profile_clocking')
  const cards = page.locator('.cards').getByRole('button')
  await cards.last().click()
  // Weekends are left out, and the anchor demands that the text begin with the weekday. The same
  // pattern has to fit exactly one button among the row groups, because Playwright refuses to
  // click when several match.
  const aDay = /^(lunes|martes|miércoles|jueves|viernes)/i
  await cards.filter({ hasText: aDay }).first().click()
  await page.locator('.row-groups').getByRole('button', { name: aDay }).click()
  await page.getByText('Solo lectura').waitFor()
  expect(await page.locator('ion-modal').getByLabel('Notas').isDisabled()).toBe(true)
})

test('the screen is bright while it shows the kiosk’s code, and only then', async () => {
  const page = await openAgain(app, 'ana.ruiz@miravalle.example', { platform: 'ios' })
  const screen = () => page.evaluate(() => quorvelinPhone!.screen)
  const before = await screen()
  // Three calls are played through: a 200 with no body set, a 200 with a page of HTML, and then
  // the backend's own answer. The status alone must not pass for a code, so the first two have to
  // end at Reintentar.
  app.backend.answer('/api/qr_kiosk', { status: 200 })
  await button(page, 'QR').click()
  await button(page, 'Reintentar').waitFor()
  app.backend.answer('/api/qr_kiosk', { status: 200, body: '<html>Sign in to the Wi-Fi</html>' })
  await button(page, 'Reintentar').click()
  await button(page, 'Reintentar').click()
  await page.getByRole('img', { name: 'QR' }).waitFor()
  expect(await screen()).toEqual({ brightness: 1, awake: true })
  await button(page, 'Cerrar').click()
  await page.locator('ion-modal').waitFor({ state: 'detached' })
  // The settings are compared as a whole with those from before the dialog, so both brightness and
  // the lock on sleeping must be given back.
  expect(await screen()).toEqual(before)
})
