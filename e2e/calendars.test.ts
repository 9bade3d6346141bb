import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { showTeam, signIn, useApp } from './app.ts'

const app = useApp()
const top = (page: Page) => page.locator('ion-modal').last()
const link = 'Ver en el calendario'

async function openInbox(email: string): Promise<Page> {
  const page = await app.open()
  await signIn(page, email)
  await page.getByRole('navigation').getByRole('button', { name: 'Trámites' }).click()
  return page
}

test('the calendar of a new vacation opens on its first day, gets over a lost answer and stays where it was left', async () => {
  const page = await openInbox('ana.ruiz@miravalle.example')
  await page.getByRole('button', { name: 'Crear trámite' }).click()
  await top(page).getByText('Vacaciones', { exact: true }).click()
  const year = new Date().getFullYear() + 1
  await page.getByLabel('Desde:').fill(`${year}-05-10`)

  await page.route(/\/quadrant/, (route) => route.abort(), { times: 1 })
  await page.getByText(link).click()
  await top(page).getByRole('button', { name: 'Reintentar' }).click()
  await top(page).getByText('No hay eventos').waitFor()
  const selected = top(page).locator('.page:not([inert]) [aria-pressed=true]')
  expect(await selected.getAttribute('aria-label')).toMatch(/^\S+ 10 mayo$/)

  await top(page)
    .getByRole('button', { name: `mayo ${year}` })
    .click()
  await top(page).getByRole('button', { name: 'Ene', exact: true }).click()
  // A holiday of the whole company.
  await top(page).getByText('Año Nuevo').waitFor()
  await top(page).getByRole('button', { name: 'Cerrar' }).click()
  await page.waitForFunction(() => document.querySelectorAll('ion-modal').length === 2)

  expect(await page.getByLabel('Desde:').inputValue()).toBe(`${year}-05-10`)
  await page.getByText(link).click()
  await top(page).getByText('Año Nuevo').waitFor()
})

test('remote work in a newer view leads to the calendar, too, which tells who else is away', async () => {
  const page = await openInbox('luis.ortega@miravalle.example')
  await showTeam(page)
  await page.getByText('Teletrabajo').filter({ visible: true }).first().click()
  await page.getByRole('button', { name: link }).click()
  await top(page)
    .getByText(/Teletrabajo de (Ana|Hugo)/)
    .waitFor()
})
