import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { openRow, showTeam, signIn, useApp } from './app.ts'

const app = useApp()

const rows = (page: Page) => page.locator('.ion-page:not(.ion-page-hidden) ion-content [role="listitem"]')
const dialog = (page: Page) => page.locator('ion-modal.show-modal').last()
const openInbox = (page: Page) =>
  page.getByRole('navigation').getByRole('button', { name: 'Trámites' }).click()

test('kilometres are filed once, also after the network has failed, and can be changed afterwards', async () => {
  const page = await app.open()
  await signIn(page, 'hugo.santos@miravalle.example')
  await openInbox(page)
  await rows(page).first().waitFor()
  await page.getByRole('button', { name: 'Crear trámite' }).click()
  await dialog(page).getByRole('button', { name: 'Kilometraje' }).click()
  const send = dialog(page).getByRole('button', { name: 'Enviar' })
  await dialog(page).getByLabel('Kilometraje (*)').fill('42')
  await dialog(page).getByText('10.92 €').waitFor()

  await page.route('**/api/requests?*action=save*', (route) => route.abort())
  await send.click()
  await page.locator('ion-toast').getByText('Inténtalo de nuevo').waitFor()
  await page.unroute('**/api/requests?*action=save*')
  expect(await dialog(page).getByLabel('Kilometraje (*)').inputValue()).toBe('42')

  app.backend.answer('/api/requests', { method: 'POST', delay: 300 })
  await send.dblclick()
  await page.locator('ion-modal').first().waitFor({ state: 'detached' })
  const filed = app.backend.received('/api/requests').filter(({ query }) => query.action === 'save')
  expect(filed).toHaveLength(1)

  await rows(page).filter({ hasText: '10,92 €' }).click()
  await page.getByLabel('Kilometraje (*)').fill('100')
  await page.getByRole('button', { name: 'Guardar' }).click()
  await page.getByRole('button', { name: 'Guardar', disabled: false }).waitFor()
  await page.getByLabel('Atrás').last().click()
  await rows(page).filter({ hasText: '26,00 €' }).waitFor()
})

test('a manager filters the team’s requests and validates several', async () => {
  const page = await app.open({ platform: 'android' })
  await signIn(page, 'luis.ortega@miravalle.example')
  await page.getByRole('button', { name: 'Menú' }).click()
  await page.locator('ion-menu').getByText('Trámites').click()
  await rows(page).first().waitFor()
  // Entering the section dims the screen for a moment.
  await page.locator('ion-loading').waitFor({ state: 'detached' })
  await showTeam(page)
  await rows(page).filter({ hasText: 'Ana Ruiz' }).first().waitFor()

  await page.getByRole('button', { name: 'Filtros' }).click()
  await dialog(page).getByRole('button', { name: 'Vacaciones' }).click()
  await dialog(page).getByText('Finalizado').click()
  await dialog(page).getByRole('button', { name: 'Cerrar' }).click()
  await page.locator('ion-modal').waitFor({ state: 'detached' })

  await page.getByRole('button', { name: 'Validar' }).click()
  await dialog(page).getByText('Vacaciones').click()
  expect(await dialog(page).locator('summary').count()).toBe(1)
  await dialog(page).getByText('Seleccionar todo').click()
  await dialog(page).getByRole('button', { name: 'Validar (1)' }).click()
  await page.locator('ion-modal').waitFor({ state: 'detached' })
  // It is done now, and the filter leaves those out.
  await page.getByText('No hay trámites en este período').waitFor()
})

test('of two who answer a question, the second reads the answer of the first', async () => {
  const openQuestion = async (email: string) => {
    const page = await app.open()
    await signIn(page, email)
    await openInbox(page)
    await showTeam(page)
    await openRow(page, /tarjeta de transporte/)
    return page
  }
  const [first, second] = await Promise.all(
    ['rosa.camino@miravalle.example', 'manuel.leon@miravalle.example'].map(openQuestion),
  )
  await first.getByLabel('Respuesta').fill('En marzo')
  await second.getByLabel('Respuesta').fill('Mira el tablón')
  await first.getByLabel('Atrás').last().click()
  await first.waitForURL(/inbox$/)

  const back = second.getByLabel('Atrás').last()
  await back.click()
  await second.locator('ion-toast').getByText('Algo ha cambiado mientras tanto').waitFor()
  await second.getByText('En marzo').waitFor()
  await back.click()
  await second.waitForURL(/inbox$/)
  const answers = app.backend.received().filter(({ query }) => query.action === 'close')
  expect(answers).toHaveLength(1)
})
