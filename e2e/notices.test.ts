import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useApp } from './app.ts'
import { openAgain } from './phone.ts'

const app = useApp()
const nadia = 'nadia.haddad@miravalle.example'

const terms = (page: Page) => page.getByRole('heading', { name: 'Protección de datos' })
const press = (page: Page, name: string) => page.getByRole('button', { name }).last().click()
const confirm = (page: Page, name: string) =>
  page.getByRole('alertdialog').getByRole('button', { name }).last().click()

async function openWithNotices(): Promise<Page> {
  const page = await openAgain(app, nadia, { platform: 'ios' })
  await page.getByText('Nuevo inicio de sesión').waitFor()
  await press(page, 'Aceptar')
  await page.getByText('Nuevo inicio de sesión').waitFor({ state: 'detached' })
  await terms(page).waitFor()
  return page
}

test('who accepts the terms is not asked again until the texts change', async () => {
  const page = await openWithNotices()
  expect(app.backend.received('/api/registered_logins')[0].body).toEqual({ email: nadia })

  // The first try fails: the notice stays.
  app.backend.answer('/api/gdpr', { status: 500 })
  await press(page, 'Aceptar')
  await confirm(page, 'Aceptar')
  await page.getByText('Inténtalo de nuevo').waitFor()
  await press(page, 'Aceptar')
  await confirm(page, 'Aceptar')
  await terms(page).waitFor({ state: 'detached' })
  const [{ body }] = app.backend.received('/api/gdpr').slice(-1)
  expect(body).toMatchObject({ _id: null, version: 1, which_is: 'gdpr', checksum: expect.any(String) })

  await page.reload()
  await page.waitForURL(/tabs\/clocking/)
  await page.waitForTimeout(1000)
  expect(await terms(page).count()).toBe(0)
})

test('who rejects the terms is signed out', async () => {
  const page = await openWithNotices()
  await press(page, 'Rechazar')
  await confirm(page, 'Rechazar')
  await page.waitForURL(/\/signIn/)
  await terms(page).waitFor({ state: 'detached' })
  expect(app.backend.received('/logout')).toHaveLength(1)
})
