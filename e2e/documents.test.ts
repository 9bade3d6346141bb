import type { Page, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { companyId } from '../backend/sample/ids.ts'
import { signIn, useApp } from './app.ts'
import { openAgain, type PhoneInHand } from './phone.ts'

declare const quorvelinPhone: PhoneInHand

const app = useApp()

const classicUser = 'ana.ruiz@miravalle.example'
const newerUser = 'hugo.santos@miravalle.example'

const shown = (page: Page) => page.locator('.ion-page:not(.ion-page-hidden):not(ion-app)').last()
const badge = (page: Page, section: string) =>
  page.getByRole('navigation').getByRole('button', { name: section }).locator('ion-badge').textContent()

async function openFromProfile(page: Page, entry: string): Promise<void> {
  await page.getByRole('navigation').getByRole('button', { name: 'Mi perfil' }).click()
  await page.getByText(entry, { exact: true }).click()
}

test.each([classicUser, newerUser])('%s reads a payslip, which is read from then on', async (email) => {
  const page = await app.open()
  await signIn(page, email)
  await openFromProfile(page, 'Mis nóminas y certificados')
  const unread = page.locator('.unread')
  await unread.first().waitFor()
  const before = await unread.count()
  expect(Number(await badge(page, 'Mi perfil'))).toBe(before)

  await unread.first().click()
  await page.locator('ion-modal .page img').first().waitFor()
  await page.locator('ion-modal').getByText('Cerrar').click()
  await expect.poll(() => unread.count()).toBe(before - 1)
  expect(Number(await badge(page, 'Mi perfil'))).toBe(before - 1)

  await page.reload()
  await openFromProfile(page, 'Mis nóminas y certificados')
  await unread.first().waitFor()
  await expect.poll(() => unread.count()).toBe(before - 1)
})

test.each([classicUser, newerUser])('a notification shows %s the payslip that it is about', async (email) => {
  const page = await openAgain(app, email, { platform: 'android' })
  await page.getByRole('button', { name: 'Menú' }).click()
  await page.locator('ion-menu').getByText('Mi empresa').click()
  await page.getByText('Compañeros').click()
  await page.locator('ion-item.person:visible').first().click()
  await page.getByText('Contacto de emergencia').waitFor()

  const name = `retenciones_${new Date().getUTCFullYear() - 1}.pdf`
  const companies_id = companyId('miravalle')
  await page.evaluate((tapped) => quorvelinPhone.tap(tapped), {
    companies_id,
    entity: 'payroll',
    value: { name },
  })
  await page.locator('ion-modal .page img').first().waitFor()
  await page.locator('ion-modal').getByText(name).waitFor()
  await page.locator('ion-modal').getByText('Cerrar').click()
  await shown(page).getByText('Certificado de retenciones de').waitFor()
})

/** What can happen to an upload, and whether the backend has stored it. */
const faults: Record<string, (route: Route) => Promise<void>> = {
  refusal: (route) => route.fulfill({ status: 400, json: { err: 'refused' } }),
  'server in trouble': (route) => route.fulfill({ status: 500 }),
  'empty answer': (route) => route.fulfill({ status: 200 }),
  'page of a Wi-Fi sign-in': (route) => route.fulfill({ status: 200, body: '<html>Sign in</html>' }),
  'no network': (route) => route.abort(),
}

test.each([
  [classicUser, 'Enviar'],
  [newerUser, 'Guardar'],
])('%s hands a document in, once whatever happens, and takes it back', async (email, send) => {
  const page = await app.open()
  await signIn(page, email)
  await openFromProfile(page, 'Mis documentos')
  const rows = shown(page).locator('.document')
  const mine = rows.filter({ hasText: 'Titulo de master - Otro documento' })
  await rows.first().waitFor()

  await page.getByRole('button', { name: 'Pulsa para añadir un documento' }).click()
  const form = page.locator('ion-modal')
  await form.locator('select').selectOption({ label: 'Otro documento' })
  await form.getByLabel('Descripción').fill('Título de máster')
  await form
    .locator('input[type=file]')
    .setInputFiles({ name: 'titulo.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') })
  const button = form.getByRole('button', { name: send })

  for (const fault of Object.values(faults)) {
    let isMet = false
    await page.route('**/api/files/**', (route) => {
      if (isMet || route.request().method() !== 'POST') return route.continue()
      isMet = true
      return fault(route)
    })
    await button.click()
    await expect.poll(() => isMet).toBe(true)
    await expect.poll(() => button.getAttribute('disabled')).toBeNull()
    expect(await form.getByLabel('Descripción').inputValue()).toBe('Título de máster')
    await page.unroute('**/api/files/**')
  }

  let uploads = 0
  await page.route('**/api/files/**', async (route) => {
    if (route.request().method() !== 'POST') return route.continue()
    uploads++
    await route.fetch()
    await route.abort()
  })
  await button.dblclick()
  await page.getByText('El archivo se ha subido correctamente').waitFor()
  await mine.waitFor()
  expect([uploads, await mine.count()]).toEqual([1, 1])

  await mine.getByRole('button', { name: /^Borrar/ }).click()
  await page.locator('ion-alert').getByRole('button', { name: 'Sí' }).click()
  await mine.waitFor({ state: 'detached' })
})

test('what comes from the company can be read only', async () => {
  const page = await app.open()
  await signIn(page, classicUser)
  await openFromProfile(page, 'Mis contratos')
  await shown(page).getByText('Contrato indefinido - Contrato').waitFor()
  expect(
    await shown(page)
      .getByRole('button', { name: /Borrar|añadir/ })
      .count(),
  ).toBe(0)
})

test('in the newer list a payslip is found by its month', async () => {
  const page = await app.open()
  await signIn(page, newerUser)
  await openFromProfile(page, 'Mis nóminas y certificados')
  await page.getByPlaceholder('Buscar').fill('Septiembre')
  const rows = shown(page).locator('.document')
  await expect.poll(() => rows.count()).toBe(1)
  expect(await rows.textContent()).toMatch(/^Nómina de septiembre \d{4}$/)
})
