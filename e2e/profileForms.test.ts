import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { signIn, useApp } from './app.ts'

const app = useApp()
const classicUser = 'ana.ruiz@miravalle.example'
const newerUser = 'hugo.santos@miravalle.example'

async function openProfile(email: string): Promise<Page> {
  const page = await app.open()
  await signIn(page, email)
  await page.getByRole('navigation').getByRole('button', { name: 'Mi perfil' }).click()
  return page
}
async function openFromProfile(email: string, entry: string): Promise<Page> {
  const page = await openProfile(email)
  await page.getByText(entry, { exact: true }).click()
  return page
}
const form = (page: Page) => page.locator('ion-modal').last()
const button = (page: Page, name: string) => form(page).getByRole('button', { name, exact: true })
const closed = (page: Page) => page.locator('ion-modal').waitFor({ state: 'detached' })
const lastPatch = () => {
  const saves = app.backend
    .received()
    .filter(({ method, address }) => method === 'PUT' && address.startsWith('/api/employees/'))
  return (saves.at(-1)?.body as { _patch: Record<string, unknown> })._patch
}

test.each([classicUser, newerUser])('%s moves, and the province follows the postal code', async (email) => {
  const page = await openFromProfile(email, 'Otros datos personales')
  await page.getByRole('button', { name: 'Dirección' }).click()
  await form(page).getByLabel('Código postal').fill('08001')
  await form(page).getByLabel('Población').fill('Barcelona')
  const province = form(page).getByLabel('Provincia')
  await expect.poll(() => province.inputValue()).toBe('08')
  // Chosen by hand, it stays for as long as the code does.
  await province.selectOption('66')
  await form(page).getByLabel('Código postal').focus()
  await form(page).getByLabel('Población').focus()
  expect(await province.inputValue()).toBe('66')
  await province.selectOption('08')
  await button(page, 'Guardar').click()
  await closed(page)
  await page.getByText(/08001 ?, Barcelona/).waitFor()
  expect(lastPatch()).toEqual({
    address: {
      city: expect.anything(),
      zipCode: expect.anything(),
      state: { code: ['28', '08'], name: ['Madrid', 'Barcelona'] },
    },
  })
})

test('a name is never emptied, a wrong number never stored, and looking changes nothing', async () => {
  const page = await openProfile(newerUser)
  await page.getByRole('button', { name: 'Datos personales', exact: true }).click()
  const name = form(page).getByLabel('Nombre (*)')
  const typed = await name.inputValue()
  await name.fill('')
  // The tap itself leaves the field.
  await button(page, 'Guardar').click()
  await form(page).getByText('Este campo es obligatorio').waitFor()
  await name.fill(typed)
  const number = form(page).getByLabel('Número de la Seguridad Social')
  const stored = await number.inputValue()
  expect(stored).toMatch(/^\d\d\/\d{8}\/\d\d$/)
  await number.fill('28/12345678/41')
  await number.blur()
  await form(page).getByText('El número no es correcto').waitFor()
  expect(await button(page, 'Guardar').isDisabled()).toBe(true)
  await number.fill('28/12345678/40')
  await button(page, 'Guardar').click()
  await closed(page)
  expect(lastPatch()).toEqual({ socialSecurityNumber: [stored.replaceAll('/', ''), '281234567840'] })
})

test('the tax situation is checked before it is stored, and left with a question only when it has changed', async () => {
  const page = await openFromProfile(classicUser, 'Situación fiscal')
  const back = () => page.getByRole('button', { name: 'Atrás' }).last().click()
  const alert = page.locator('ion-alert')
  await page.getByText('Situación familiar', { exact: true }).click()
  await back()
  await page.locator('#profileInfoList').getByText('Situación fiscal').click()

  await page.getByText('Pensiones y anualidades').click()
  await page.getByRole('switch', { name: /pensión compensatoria/ }).click()
  await page.getByRole('button', { name: 'Guardar' }).click()
  await alert.getByText('pensión compensatoria').waitFor()
  await alert.getByRole('button', { name: 'Ok' }).click()
  await page.getByLabel('Importe anual').fill('1200.5')
  await back()
  await alert.getByRole('button', { name: 'Cancelar' }).click()
  await alert.waitFor({ state: 'detached' })
  await page.getByRole('button', { name: 'Guardar' }).click()
  await page.locator('ion-toast').waitFor()
  expect(lastPatch()).toEqual({
    fiscal: {
      irpf: { pension_situation: [{ legal_pension_situation: true, legal_pension_amount: 1200.5 }] },
    },
  })
  await back()
  await page.getByText('Mi información').waitFor()
})

test('what another phone has told about the tax situation meanwhile stays', async () => {
  const other = await openFromProfile(classicUser, 'Situación fiscal')
  const mine = await openFromProfile(classicUser, 'Situación fiscal')
  const group = (page: Page, title: string) => page.locator('details').filter({ hasText: title })
  for (const [page, title] of [
    [other, 'Rendimientos irregulares'],
    [mine, 'Préstamo para la vivienda habitual'],
  ] as const) {
    await group(page, title).getByText(title, { exact: true }).click()
    await group(page, title).getByRole('switch').click()
    await page.getByRole('button', { name: 'Guardar' }).click()
    await page.locator('ion-toast').waitFor()
  }
  await group(mine, 'Rendimientos').locator('summary').click()
  await expect.poll(() => group(mine, 'Rendimientos').getByRole('switch').isChecked()).toBe(true)
  expect(lastPatch()).toEqual({ fiscal: { irpf: { mortgage_situation: [{ mortgage_situation: true }] } } })
})

test('a relative is added and deleted, unless flexible pay still covers him', async () => {
  const page = await openFromProfile('lucia.vidal@miravalle.example', 'Mi familia')
  await page.getByText('Martina Mora Vidal').click()
  await button(page, 'Eliminar familiar').click()
  await page.getByText('no puedes borrar').waitFor()
  await page.getByRole('button', { name: 'Ok' }).click()
  await button(page, 'Cerrar').click()
  await closed(page)

  await page.getByRole('button', { name: 'Añadir' }).click()
  await form(page).getByLabel('Nombre (*)').fill('Julia')
  await form(page).getByLabel('Primer apellido').fill('Mora')
  await form(page).getByLabel('Parentesco').selectOption('children')
  expect(await button(page, 'Guardar').isDisabled()).toBe(true)
  await form(page).getByLabel('Fecha de nacimiento').fill('2025-06-01')
  // The browser then sends the call again.
  app.backend.answer('/api/employees/*', { method: 'PUT', drop: 'reply' })
  await button(page, 'Guardar').click()
  await closed(page)
  expect(await page.getByText('Julia Mora').count()).toBe(1)
  expect(app.backend.received().filter(({ method }) => method === 'PUT')).toHaveLength(2)

  await page.getByText('Julia Mora').click()
  await button(page, 'Eliminar familiar').click()
  await closed(page)
  await page.getByText('Julia Mora').waitFor({ state: 'detached' })
  await page.getByText('Martina Mora Vidal').waitFor()
})
