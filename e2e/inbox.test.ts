import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { workingDay } from '../backend/clock.ts'
import { companyId, employeeId } from '../backend/sample/ids.ts'
import { openRow, showTeam, signIn, useApp } from './app.ts'
import { decideElsewhere, requestsOf } from './phone.ts'

const app = useApp()

const rows = (page: Page) => page.locator('.ion-page:not(.ion-page-hidden) ion-content [role="listitem"]')
const dialog = (page: Page) => page.locator('ion-modal')

test('the list is filtered, and stands as it was after a request was opened', async () => {
  const page = await app.open()
  await signIn(page, 'ana.ruiz@miravalle.example')
  const tab = page.getByRole('navigation').getByRole('button', { name: 'Trámites' })
  await tab.click()
  await rows(page).filter({ hasText: 'Teletrabajo' }).first().waitFor()

  await page.getByRole('button', { name: 'Filtros' }).click()
  await dialog(page).getByRole('button', { name: 'Vacaciones' }).click()
  await dialog(page).getByText('Finalizados').click()
  await dialog(page).getByRole('button', { name: 'Cerrar' }).click()
  await dialog(page).waitFor({ state: 'detached' })
  const waiting = rows(page).filter({ hasText: 'Viaje a Asturias' })
  const expectFiltered = async () => {
    await waiting.waitFor()
    await page.getByRole('button', { name: 'Filtros activados' }).waitFor()
    expect(
      await rows(page)
        .filter({ hasText: /vacaciones/i })
        .count(),
    ).toBe(1)
    expect(
      await rows(page)
        .filter({ hasText: /teletrabajo/i })
        .count(),
    ).toBe(0)
  }
  await expectFiltered()

  for (const leave of [tab, page.locator('.ion-page:not(.ion-page-hidden)').getByLabel('Atrás')]) {
    await waiting.click()
    await page.waitForURL(/inbox\/vacation\//)
    await leave.click()
    await page.waitForURL(/inbox$/)
    await expectFiltered()
  }

  await page.getByRole('button', { name: 'Filtros activados' }).click()
  await dialog(page).getByRole('button', { name: 'Borrar filtros' }).click()
  await rows(page).filter({ hasText: 'Teletrabajo' }).first().waitFor()
})

test('with the side menu, too, whoever comes back to his requests sees what others have decided', async () => {
  const ana = 'ana.ruiz@miravalle.example'
  const page = await app.open({ platform: 'android' })
  await signIn(page, ana)
  const goTo = async (section: string) => {
    await page.getByRole('button', { name: 'Menú' }).last().click()
    await page.locator('ion-menu').getByText(section).click()
  }
  await goTo('Trámites')
  const trip = rows(page).filter({ hasText: 'Viaje a Asturias' })
  await trip.getByLabel('Pendiente').waitFor()
  await goTo('Mi empresa')
  await page.waitForURL(/company/)
  const [vacation] = await requestsOf(app.address, ana, 'vacation', 'Viaje a Asturias')
  await decideElsewhere(app.address, 'rosa.camino@miravalle.example', 'close', vacation)
  await goTo('Trámites')
  await trip.getByLabel('Aprobado').waitFor()
})

test.each([
  ['ana.ruiz@miravalle.example', 'Viaje a Asturias'],
  ['hugo.santos@miravalle.example', /^Vacaciones/],
])('an open request of %s shows what was decided while the app was away', async (email, row) => {
  const page = await app.open()
  await signIn(page, email)
  await page.getByRole('navigation').getByRole('button', { name: 'Trámites' }).click()
  await openRow(page, row)
  const request = page.locator('.ion-page:not(.ion-page-hidden)').last()
  await request.getByText('Media jornada').waitFor()
  await decideElsewhere(app.address, 'rosa.camino@miravalle.example', 'close', page.url().split('/').at(-1)!)
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await request.getByText('Aprobado', { exact: true }).waitFor()
})

test('a manager validates several requests at once, also after the network has failed', async () => {
  const page = await app.open({ platform: 'android' })
  await signIn(page, 'marta.ibanez@miravalle.example')
  await page.getByRole('button', { name: 'Menú' }).click()
  await page.locator('ion-menu').getByText('Trámites').click()
  await showTeam(page)
  await page.getByRole('button', { name: 'Validar' }).click()

  await dialog(page).getByRole('button', { name: 'Vacaciones' }).click()
  const validate = dialog(page).getByRole('button', { name: 'Validar (2)' })
  const sent = () => app.backend.received('/api/requests').filter(({ query }) => query.multi_action)

  const address = '**/api/requests?multi_action*'
  await page.route(address, (route) => route.abort(), { times: 1 })
  await page.route(address, (route) => route.fulfill({ body: '<html>Wi-Fi</html>' }), { times: 1 })
  for (let tries = 0; tries < 2; tries++) {
    await validate.click()
    const toast = page.locator('ion-toast', { hasText: 'Inténtalo de nuevo' })
    await toast.waitFor()
    await toast.evaluate((shown) => shown.remove())
  }

  app.backend.answer('/api/requests', { method: 'POST', delay: 300 })
  await validate.dblclick()
  await dialog(page).waitFor({ state: 'detached' })
  expect(sent()).toHaveLength(1)
  expect(sent()[0]).toMatchObject({ query: { multi_action: 'true', action: 'validate' } })
  await rows(page).filter({ hasText: 'Hugo Santos' }).getByLabel('Aprobado').first().waitFor()
})

test('where several approve in turn, a lost answer makes nobody approve twice', async () => {
  const marta = 'marta.ibanez@miravalle.example'
  const page = await app.open()
  // Approved by her once before they were opened again.
  const votes = [marta]
  let sent = 0
  await page.route(/\/api\/requests\b/, async (route) => {
    if (route.request().url().includes('multi_action')) {
      // The first time the call itself gets lost.
      if (sent++) votes.push(marta)
      return route.abort()
    }
    const reply = await route.fetch()
    const records = (await reply.json()) as object | object[]
    const voted = (record: object) => ({ ...record, vote_chain: votes })
    await route.fulfill({
      response: reply,
      json: Array.isArray(records) ? records.map(voted) : voted(records),
    })
  })
  await signIn(page, marta)
  await page.getByRole('navigation').getByRole('button', { name: 'Trámites' }).click()
  await showTeam(page)
  await page.getByRole('button', { name: 'Validar' }).click()
  await dialog(page).getByRole('button', { name: 'Vacaciones' }).click()
  for (const outcome of ['Inténtalo de nuevo', 'se han aprobado']) {
    await dialog(page).getByRole('button', { name: 'Validar (2)' }).click()
    await page.locator('ion-toast').getByText(outcome).waitFor()
  }
  await dialog(page).waitFor({ state: 'detached' })
  expect(sent).toBe(2)
})

test('what somebody else has rejected meanwhile is not approved with the others', async () => {
  const page = await app.open()
  await signIn(page, 'marta.ibanez@miravalle.example')
  await page.getByRole('navigation').getByRole('button', { name: 'Trámites' }).click()
  await showTeam(page)
  await page.getByRole('button', { name: 'Validar' }).click()
  await dialog(page).getByRole('button', { name: 'Vacaciones' }).click()

  const rosa = 'rosa.camino@miravalle.example'
  const hugo = employeeId('miravalle', 'hugo.santos@miravalle.example')
  const [vacation] = await requestsOf(app.address, rosa, 'vacation', hugo)
  await decideElsewhere(app.address, rosa, 'reject', vacation)

  await dialog(page).getByRole('button', { name: 'Validar (2)' }).click()
  await page.locator('ion-toast').getByText('Algo ha cambiado mientras tanto').waitFor()
  await dialog(page).waitFor({ state: 'detached' })
  await rows(page).filter({ hasText: 'Vacaciones · Hugo' }).getByLabel('Rechazado').waitFor()
  await rows(page).filter({ hasText: 'Vacaciones · María' }).getByLabel('Aprobado').waitFor()
})

test('a vacation that its owner makes longer meanwhile is approved only once that has been seen', async () => {
  const openInbox = async (email: string) => {
    const page = await app.open()
    await signIn(page, email)
    await page.getByRole('navigation').getByRole('button', { name: 'Trámites' }).click()
    return page
  }
  const marta = await openInbox('marta.ibanez@miravalle.example')
  await showTeam(marta)
  await marta.getByRole('button', { name: 'Validar' }).click()
  const listed = (name: string) => dialog(marta).locator('ion-item', { hasText: `Vacaciones · ${name}` })
  await listed('Hugo').waitFor()

  const hugo = await openInbox('hugo.santos@miravalle.example')
  await rows(hugo).filter({ hasText: 'Vacaciones' }).first().click()
  const until = workingDay(new Date(), 14)
  await hugo.getByLabel('Hasta:').fill(until)
  await hugo.getByLabel('Notas:').click()
  await hugo.locator('ion-toast').getByText('correctamente').waitFor()

  await dialog(marta).getByRole('button', { name: 'Vacaciones' }).click()
  await dialog(marta).getByRole('button', { name: 'Validar (2)' }).click()
  await marta.locator('ion-toast').getByText('Algo ha cambiado mientras tanto').waitFor()
  await listed('Hugo')
    .getByText(` - ${until.split('-').reverse().join('/')}`)
    .waitFor()
  expect(await listed('María').count()).toBe(0)
  const approved = () =>
    app.backend.received('/api/requests').flatMap(({ query, body }) => (query.multi_action ? [body] : []))
  expect(approved()).toEqual([[expect.any(String)]])

  await listed('Hugo').click()
  await dialog(marta).getByRole('button', { name: 'Validar (1)' }).click()
  await dialog(marta).waitFor({ state: 'detached' })
  expect(approved()).toHaveLength(2)
  await rows(marta).filter({ hasText: 'Vacaciones · Hugo' }).getByLabel('Aprobado').waitFor()
})

test('nobody is asked to approve his own request of another company', async () => {
  const email = 'marta.ibanez@miravalle.example'
  const page = await app.open()
  // As if the two were not related: each knows of itself only.
  await page.route(/\/api\/(companies|employees)\b/, async (route) => {
    const reply = await route.fetch()
    const records = (await reply.json()) as { _id: string; companies_id?: string }[]
    const own = records.filter((one) => (one.companies_id ?? one._id) === companyId('miravalle'))
    await route.fulfill({ response: reply, json: own.map((one) => ({ ...one, related_companies_id: [] })) })
  })
  await signIn(page, email)
  const tab = page.getByRole('navigation').getByRole('button', { name: 'Trámites' })
  await tab.waitFor()
  await page.evaluate(
    ([address, request]) =>
      fetch(address, { method: 'POST', body: request, headers: { 'content-type': 'application/json' } }),
    [
      `/api/requests?action=save&companies_id=${companyId('logistica')}`,
      JSON.stringify({
        type: 'absence',
        employees_id: employeeId('logistica', email),
        data: { absence_type: 'wedding', startDate: '2031-05-05T10:00:00Z', endDate: '2031-05-06T10:00:00Z' },
      }),
    ],
  )
  await tab.click()
  const own = rows(page).filter({ hasText: '05/05/2031' })
  await own.click()
  await page.getByRole('button', { name: /Cancelar/ }).waitFor()
  expect(await page.getByRole('button', { name: /Aprobar/ }).count()).toBe(0)
})
