import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { signIn, useApp } from './app.ts'
import { decideElsewhere, requestsOf } from './phone.ts'

const app = useApp()

const form = (page: Page) => page.locator('ion-modal').last()
const tap = (page: Page, name: string) => form(page).getByRole('button', { name, exact: true }).click()
const failure = (page: Page) => page.locator('ion-toast').filter({ hasText: 'ha ocurrido un error' })
const saves = () =>
  app.backend.received('/api/requests').filter(({ method, query }) => method === 'POST' && query.action)

async function openForm(email: string): Promise<Page> {
  const page = await app.open()
  await signIn(page, email)
  await page.getByRole('navigation').getByRole('button', { name: 'Trámites' }).click()
  await page.getByRole('button', { name: 'Crear trámite' }).click()
  await form(page).getByText('Retribución flexible', { exact: true }).click()
  await page.locator('ion-modal').nth(1).waitFor()
  return page
}

test('a product is started once, and its amount stays typed while it cannot be sent', async () => {
  const page = await openForm('ana.ruiz@miravalle.example')
  const amount = form(page).getByLabel('Importe (€)')
  await tap(page, 'Cheque guardería')
  await amount.fill('70')
  await tap(page, '1. Tipo de retribución flexible')
  await tap(page, 'Tarjeta transporte')
  await expect.poll(() => amount.inputValue()).toBe('136')
  await amount.fill('85,5')

  app.backend.answer('/api/requests', { method: 'POST', status: 500 })
  await tap(page, 'Solicitar')
  await failure(page).waitFor()
  await failure(page).waitFor({ state: 'detached' })
  await page.context().setOffline(true)
  await tap(page, 'Solicitar')
  await failure(page).waitFor()
  await page.context().setOffline(false)
  expect(await amount.inputValue()).toBe('85.50')

  app.backend.forgetReceived()
  await form(page).getByRole('button', { name: 'Solicitar', exact: true }).dblclick()
  await page.locator('ion-modal').first().waitFor({ state: 'detached' })
  expect(saves()).toHaveLength(1)
  const { data } = saves()[0].body as { data: { amount: number; holders: object[] } }
  expect(data.amount).toBe(85.5)
  // Nothing is left of the product chosen first.
  expect(data.holders).toEqual([{}])

  await page.getByRole('navigation').getByRole('button', { name: 'Mi perfil' }).click()
  await page.getByText('Mi retribución flexible').click()
  const card = page.getByRole('article').filter({ hasText: 'Tarjeta transporte' })
  await card.getByText('trámite pendiente de aprobar').waitFor()
  expect(await card.innerText()).toContain('85.5 €')
})

test('a product that was approved while the app was open is not offered as a new one', async () => {
  const ana = 'ana.ruiz@miravalle.example'
  const page = await openForm(ana)
  await tap(page, 'Seguro médico')
  await form(page).getByText('pendiente de aprobar').waitFor()
  await tap(page, 'Cerrar')

  const [insurance] = await requestsOf(app.address, ana, 'flex_payment', 'health_insurance')
  await decideElsewhere(app.address, 'rosa.camino@miravalle.example', 'close', insurance)
  await page.getByRole('button', { name: 'Crear trámite' }).click()
  await form(page).getByText('Retribución flexible', { exact: true }).click()
  await tap(page, 'Seguro médico')
  await form(page).getByRole('button', { name: 'Solicitar cancelación' }).waitFor()
})

test('a nursery check gets another child, who is added on the spot', async () => {
  const page = await openForm('lucia.vidal@miravalle.example')
  await tap(page, 'Cheque guardería')
  await form(page).getByRole('button', { name: 'Martina Mora Vidal' }).waitFor()
  await tap(page, 'Añadir otro cheque guardería')
  const card = form(page).getByRole('article').last()
  await card.getByLabel('Importe (€)').fill('200')
  await card.getByRole('button', { name: 'Seleccionar hijo' }).click()
  await tap(page, 'Añadir')
  await form(page).getByLabel('Nombre (*)').fill('Julia')
  await form(page).getByLabel('Primer apellido').fill('Santos')
  await tap(page, 'Guardar')
  await card.getByRole('button', { name: 'Julia Santos' }).waitFor()
  await card.getByRole('button', { name: 'Seleccionar centro' }).click()
  await form(page).getByRole('searchbox').fill('tobo')
  await form(page).getByText('El Tobogán').click()
  await card.getByRole('button', { name: 'El Tobogán' }).waitFor()

  await tap(page, 'Solicitar cambio')
  await form(page).getByText('Enhorabuena').waitFor()
  const { data } = saves()[0].body as { data: object }
  expect(data).toMatchObject({
    disable: false,
    holders: [{ amount: 300 }, { amount: 200, kindergarten_code: 'nidos-01' }],
  })
})
