import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { receipt } from '../backend/files/pictures.ts'
import { companyId } from '../backend/sample/ids.ts'
import { openRow, signIn, useApp } from './app.ts'
import { phone, type PhoneInHand } from './phone.ts'

const app = useApp()

async function open(...names: string[]): Promise<Page> {
  const pictures = names.map((name) => `data:image/png;base64,${receipt(name, 300).toString('base64')}`)
  const page = await app.open({ before: phone({ platform: 'ios', pictures }) })
  await signIn(page, 'ana.ruiz@miravalle.example')
  return page
}

/** Saves of requests, apart from the calls that only ask for a list. */
const saves = () =>
  app.backend.received().filter(({ address, query }) => /\/requests/.test(address) && query.action)

async function answerAlert(page: Page, text: string, button = 'Ok'): Promise<void> {
  const alert = page.locator('ion-alert').filter({ hasText: text })
  await alert.getByRole('button', { name: button, exact: true }).click()
  await alert.waitFor({ state: 'detached' })
}

test('a receipt is read, stays typed while it cannot be sent, and is filed once', async () => {
  const page = await open('lunch')
  await page.getByText('Trámites', { exact: true }).click()
  await page.getByRole('button', { name: 'Crear trámite' }).first().click()
  await page.locator('ion-modal').getByText('Gasto', { exact: true }).click()
  const form = page.locator('ion-modal').last()
  const send = form.getByRole('button', { name: 'Enviar' })
  await send.click()
  await answerAlert(page, 'Rellena el importe')

  await form.getByLabel('Descripción').fill('Comida con el proveedor')
  await form.getByRole('button', { name: 'Pulsa aquí para adjuntar foto' }).click()
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Cámara' }).click()
  const amount = form.getByLabel('Importe')
  await expect.poll(() => amount.inputValue()).toMatch(/\d/)
  await amount.fill('60,50')

  app.backend.answer('/api/requests', { method: 'POST', status: 500 })
  await send.click()
  await expect.poll(() => page.locator('ion-toast').count()).toBe(1)
  await page.locator('ion-toast').waitFor({ state: 'detached' })
  await page.context().setOffline(true)
  await send.click()
  await expect.poll(() => page.locator('ion-toast').count()).toBe(1)
  await page.context().setOffline(false)
  expect(await form.getByLabel('Descripción').inputValue()).toBe('Comida con el proveedor')

  await send.dblclick()
  await page.locator('ion-modal').first().waitFor({ state: 'detached' })
  expect(saves()).toHaveLength(2)
  const { data } = saves()[1].body as { data: object }
  expect(data).toMatchObject({ amount: 60.5, tax_lines: [{ tax_rate: 21, tax_base: 50, tax_amount: 10.5 }] })
  await expect
    .poll(() => app.backend.received().filter(({ address }) => address.includes('/files/')).length)
    .toBe(1)
})

test('what is typed while the machine is still reading the receipt stays', async () => {
  const page = await open('lunch')
  await page.getByText('Trámites', { exact: true }).click()
  await page.getByRole('button', { name: 'Crear trámite' }).first().click()
  await page.locator('ion-modal').getByText('Gasto', { exact: true }).click()
  const form = page.locator('ion-modal').last()
  app.backend.answer('/api/ticket_scan', { delay: 5000 })
  await form.getByRole('button', { name: 'Pulsa aquí para adjuntar foto' }).click()
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Cámara' }).click()
  const read = page.waitForResponse(/ticket_scan/)
  await expect.poll(() => app.backend.received('/api/ticket_scan').length).toBe(1)
  // On a slow line the wheel, which this reaches past, is gone before the answer is there.
  await form.getByLabel('Importe').fill('60,50')
  await read
  await page.waitForTimeout(300)
  expect(await form.getByLabel('Importe').inputValue()).toMatch(/^60/)
})

test('a receipt that has not arrived is sent by the next tap, also after the end of the session', async () => {
  const page = await open('lunch')
  const openForm = async () => {
    await page.getByText('Trámites', { exact: true }).click()
    await page.getByRole('button', { name: 'Crear trámite' }).first().click()
    await page.locator('ion-modal').getByText('Gasto', { exact: true }).click()
  }
  await openForm()
  const form = page.locator('ion-modal').last()
  const send = form.getByRole('button', { name: 'Enviar' })
  await form.getByRole('button', { name: 'Pulsa aquí para adjuntar foto' }).click()
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Cámara' }).click()
  await expect.poll(() => form.getByLabel('Importe').inputValue()).toMatch(/\d/)

  const uploads = '/api/files/requests/*'
  app.backend.forgetReceived()
  app.backend.answer(uploads, { method: 'POST', status: 503 })
  await send.click()
  await page.locator('ion-toast').getByText('falta una foto').waitFor()
  // What was stored has the session loaded anew, which is no part of this.
  await expect.poll(() => app.backend.received().at(-1)?.address).toMatch(/notifications/)
  app.backend.endSessions()
  await send.click()
  await page.waitForFunction(() => !document.querySelector('ion-modal'))
  await signIn(page, 'ana.ruiz@miravalle.example')
  await openForm()
  await form.locator('.pictures img').waitFor()
  const dropped = () => page.evaluate(() => (quorvelinPhone as unknown as PhoneInHand).dropped.length)
  expect(await dropped()).toBe(0)

  app.backend.forgetReceived()
  await send.click()
  await page.locator('ion-modal').first().waitFor({ state: 'detached' })
  expect(saves()).toHaveLength(0)
  expect(app.backend.received().filter(({ address }) => address.includes('/files/requests'))).toHaveLength(1)
  expect(await dropped()).toBe(1)
})

test('from the history an expense is corrected and canceled, and its month follows', async () => {
  const page = await open()
  await page.getByText('Mi perfil').click()
  await page.getByText('Mis gastos').click()
  await page.locator('.cards button').first().click()
  const entry = page.getByText('Gasto (Comida)')
  await entry.first().click()

  await page.getByRole('button', { name: 'Introduce las líneas de IVA' }).click()
  const lines = page.locator('ion-modal')
  await lines.getByRole('button', { name: 'Añadir' }).click()
  await lines.getByRole('button', { name: 'Cerrar' }).click()
  await answerAlert(page, 'rellena las líneas de IVA')
  await lines.getByRole('button', { name: 'Borrar 2' }).click()
  await lines.getByLabel('IVA %').fill('21')
  await lines.getByRole('button', { name: 'Cerrar' }).click()
  await expect.poll(() => saves().length).toBe(1)

  // What is stored leads back to the month.
  await entry.first().click()
  await page.getByRole('button', { name: 'Cancelar' }).click()
  await answerAlert(page, '¿Cancelar el gasto?', 'Sí')
  await expect.poll(() => saves().length).toBe(2)
  await page.getByText('Dietas').first().waitFor()
  await entry.waitFor({ state: 'detached' })
  expect(saves().map(({ query }) => query.action)).toEqual(['save', 'cancel'])
})

test('what is typed and left while another field is being stored keeps its screen, and is stored, too', async () => {
  const page = await open()
  await page.getByRole('navigation').getByRole('button', { name: 'Trámites' }).click()
  await openRow(page, 'Mesón El Cruce')
  await page.getByLabel('Descripción').fill('Comida con dos proveedores')
  app.backend.answer('/api/requests/*', { method: 'PUT', delay: 1500 })
  await page.getByLabel('Importe').fill('320')
  await page.getByLabel('Importe').blur()
  await page.locator('ion-toast').getByText('correctamente').waitFor()
  await page.waitForTimeout(500)
  expect(await page.getByLabel('Importe').inputValue()).toBe('320')
  await page.getByRole('button', { name: 'Atrás' }).last().click()
  await page.waitForURL(/\/inbox$/)
  expect(saves().map(({ body }) => (body as { _patch: { data: object } })._patch.data)).toMatchObject([
    { description: ['Comida con dos proveedores'] },
    { amount: [48.4, 320] },
  ])
})

test('an amount that was changed is stored also when the tab or a notification leads away', async () => {
  const page = await open()
  const inbox = page.getByRole('navigation').getByRole('button', { name: 'Trámites' })
  await inbox.click()
  await openRow(page, 'Mesón El Cruce')
  const amount = page.getByLabel('Importe')
  const stored = () =>
    saves().map(({ body }) => (body as { _patch: { data: { amount: number[] } } })._patch.data.amount[1])

  await amount.fill('60')
  app.backend.answer('/api/requests/*', { method: 'PUT', status: 500 })
  await inbox.click()
  await page
    .locator('ion-toast')
    .getByText(/error al guardar/)
    .waitFor()
  expect(await amount.inputValue()).toBe('60')

  await amount.fill('61')
  await inbox.click()
  await page.waitForURL(/\/inbox$/)
  expect(stored()).toEqual([60, 61])

  await openRow(page, 'Mesón El Cruce')
  await amount.fill('62')
  await page.evaluate((tapped) => (quorvelinPhone as unknown as PhoneInHand).tap(tapped), {
    companies_id: companyId('miravalle'),
    entity: 'flex_payment',
  })
  await page.waitForURL(/flex/)
  expect(stored()).toEqual([60, 61, 62])
})

test('an expense has one day: an end that it was stored with goes when the day is changed', async () => {
  const page = await open()
  const endDate = '2026-09-10T22:00:00.000Z'
  await page.route(/api\/requests\/\w+\?/, async (route) => {
    if (route.request().method() !== 'GET') return route.continue()
    const response = await route.fetch()
    const expense = (await response.json()) as { data: object }
    await route.fulfill({ response, json: { ...expense, data: { ...expense.data, endDate } } })
  })
  await page.getByRole('navigation').getByRole('button', { name: 'Trámites' }).click()
  await openRow(page, 'Mesón El Cruce')
  await page.getByLabel('Fecha').fill('2026-09-07')
  await page.getByLabel('Descripción').click()
  await expect.poll(saves).toHaveLength(1)
  const { _patch } = saves()[0].body as { _patch: { data: object } }
  expect(_patch.data).toEqual({
    startDate: [expect.any(String), '2026-09-06T22:00:00.000Z'],
    endDate: [endDate, 0, 0],
  })
})
