import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { signIn, useApp } from './app.ts'

const app = useApp()
const rosa = 'rosa.camino@miravalle.example'
const taskCalls = '/api/human_tasks'

const screen = (page: Page) => page.locator('.ion-page:not(.ion-page-hidden):not(.ion-page-invisible)').last()
const rows = (page: Page) => screen(page).getByRole('listitem')
const dialog = (page: Page) => page.locator('ion-modal.show-modal').last()
const back = (page: Page) => screen(page).getByRole('button', { name: 'Atrás' }).click()

async function openTasks(page: Page): Promise<void> {
  await page.getByRole('navigation').getByRole('button', { name: 'Tareas' }).click()
  await screen(page).getByRole('button', { name: 'Bandeja de tareas 9' }).waitFor()
}

test('the inbox is narrowed by its filters, and several tasks are finished at once', async () => {
  const page = await app.open()
  await signIn(page, rosa)
  await openTasks(page)
  await screen(page).getByRole('button', { name: 'Bandeja de tareas' }).click()
  await rows(page).nth(8).waitFor()

  await screen(page).getByRole('button', { name: 'Filtros' }).click()
  await dialog(page).getByRole('checkbox', { name: 'Onboarding' }).click()
  await dialog(page).getByText('Procesos').click()
  await dialog(page).getByRole('checkbox', { name: 'Incorporación de Nadia' }).waitFor({ state: 'detached' })
  await dialog(page).getByRole('checkbox', { name: 'Jubilación de Sergio' }).waitFor()
  await dialog(page).getByRole('button', { name: 'Cerrar' }).click()
  await expect.poll(() => rows(page).count()).toBe(3)

  await rows(page).nth(0).getByRole('checkbox').click()
  // While something is chosen, a tap on the text chooses too.
  await rows(page).nth(1).getByText('Leer el plan').click()
  await screen(page).getByRole('heading', { name: '2' }).waitFor()
  await screen(page).getByRole('button', { name: 'Finalizar tarea' }).click()
  await page.locator('ion-alert').getByRole('button', { name: 'Finalizar tarea' }).click()
  await expect.poll(() => rows(page).count()).toBe(1)

  await back(page)
  await screen(page).getByRole('button', { name: 'Bandeja de tareas 7' }).waitFor()
})

test('filters that are still on their way leave with their screen', async () => {
  const page = await app.open({ platform: 'android' })
  await signIn(page, rosa)
  await page.getByRole('button', { name: 'Menú' }).click()
  await page.locator('ion-menu').getByText('Tareas').click()
  await screen(page).getByRole('button', { name: 'Onboarding 4' }).click()
  await screen(page).getByText('Nadia Haddad').waitFor()
  // The way back waits until the screen has come to rest. By then the filters would have slid in.
  const shown = page.locator('ion-router-outlet ion-router-outlet > .ion-page:not(.ion-page-hidden)')
  await expect.poll(() => shown.count()).toBe(1)
  await screen(page)
    .getByRole('button', { name: 'Filtros' })
    .evaluate((button: HTMLElement) => {
      button.click()
      document.dispatchEvent(new Event('backbutton'))
    })
  await page.waitForTimeout(1500)
  await expect.poll(() => page.locator('ion-modal').count()).toBe(0)
  await screen(page).getByRole('button', { name: 'Bandeja de tareas 9' }).click()
  await rows(page).nth(8).waitFor()
})

test('a long inbox comes page by page, and what is being read stays where it is', async () => {
  app.backend.growTasks(45)
  const page = await app.open()
  await signIn(page, rosa)
  await page.getByRole('navigation').getByRole('button', { name: 'Tareas' }).click()
  await screen(page).getByRole('button', { name: 'Bandeja de tareas 45' }).click()
  await rows(page).first().waitFor()
  await rows(page).first().hover()
  await expect.poll(() => rows(page).count()).toBe(40)
  await page.mouse.wheel(0, 1200)
  await expect.poll(() => rows(page).count()).toBe(45)
  const content = screen(page).locator('ion-content')
  expect(
    await content.evaluate(async (element: HTMLIonContentElement) => {
      const scroller = await element.getScrollElement()
      return scroller.scrollTop
    }),
  ).toBe(1200)
  const asked = app.backend
    .received(taskCalls)
    .filter(({ body }) => (body as { filter_opts?: unknown }).filter_opts)
  expect(asked).toHaveLength(3)
})

test('a task is commented, moved on and left; what cannot be stored is told and stays typed', async () => {
  const page = await app.open({ platform: 'android' })
  await signIn(page, rosa)
  await page.getByRole('button', { name: 'Menú' }).click()
  await page.locator('ion-menu').getByText('Tareas').click()
  await screen(page).getByRole('button', { name: 'Onboarding 4' }).click()
  await screen(page).getByText('Nadia Haddad').click()
  await screen(page).getByText('Firmar el contrato').click()

  await screen(page).getByRole('button', { name: '1 comentario' }).click()
  const message = dialog(page).getByPlaceholder('Mensaje')
  app.backend.answer(`${taskCalls}*`, { method: 'PUT', status: 500 })
  await message.fill('Firmado por los dos')
  await dialog(page).getByRole('button', { name: 'Enviar' }).click()
  await page.locator('ion-toast').getByText('Inténtalo de nuevo').waitFor()
  expect(await message.inputValue()).toBe('Firmado por los dos')

  await dialog(page).getByRole('button', { name: 'Enviar' }).click()
  await dialog(page).locator('li').nth(1).waitFor()
  await dialog(page).getByRole('button', { name: 'Cerrar' }).click()
  await screen(page).getByRole('button', { name: '2 comentarios' }).waitFor()

  await screen(page).getByRole('button', { name: 'Finalizar tarea' }).click()
  await page.locator('ion-alert').getByRole('button', { name: 'Finalizar tarea' }).click()
  await screen(page).getByRole('button', { name: 'Reabrir tarea' }).waitFor()

  await back(page)
  await rows(page).filter({ hasText: 'Firmar el contrato' }).getByText('Finalizada').waitFor()
  await back(page)
  await screen(page).getByText('Nadia Haddad').waitFor()
})
