import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { workingDay } from '../backend/clock.ts'
import { openRow, showTeam, signIn, useApp } from './app.ts'

const app = useApp()

const form = (page: Page) => page.locator('ion-modal').last()
const shown = (page: Page) => page.locator('.ion-page:not(.ion-page-hidden)')
const failed = (page: Page) =>
  page.locator('ion-toast').filter({ hasText: /ha ocurrido un error al guardar/ })

async function openInbox(email: string): Promise<Page> {
  const page = await app.open()
  await signIn(page, email)
  await page.getByRole('navigation').getByRole('button', { name: 'Trámites' }).click()
  return page
}

async function startRequest(page: Page, kind: string): Promise<void> {
  await page.getByRole('button', { name: 'Crear trámite' }).click()
  await form(page).getByText(kind, { exact: true }).click()
  await page.locator('ion-modal').nth(1).waitFor()
}

const sent = (method: string) =>
  app.backend.received('/api/requests').filter((call) => call.method === method && call.query.action)

test('overtime without its network stays in the form, is sent once, and never gets hours that run backwards', async () => {
  const page = await openInbox('ana.ruiz@miravalle.example')
  await startRequest(page, 'Horas extra')
  const send = form(page).getByRole('button', { name: 'Enviar' })
  expect(await send.isDisabled()).toBe(true)
  await form(page).getByLabel('Hora de fin:').fill('11:30')
  await form(page).getByLabel('Notas:').fill('Avería en la línea 2')

  await page.route(/api\/requests\?.*action=save/, (route) => route.abort(), { times: 1 })
  await send.click()
  await failed(page).waitFor()
  expect(await form(page).getByLabel('Notas:').inputValue()).toBe('Avería en la línea 2')

  app.backend.answer('/api/requests', { method: 'POST', delay: 300 })
  await send.dblclick()
  await page.locator('ion-modal').first().waitFor({ state: 'detached' })
  expect(sent('POST')).toHaveLength(1)

  await openRow(page, 'Avería en la línea 2')
  const [start, end] = [shown(page).getByLabel('Hora de inicio:'), shown(page).getByLabel('Hora de fin:')]
  await start.fill('12:00')
  await end.focus()
  expect(await end.inputValue()).toBe('12:00')
  await end.fill('13:00')
  await end.blur()
  const saves = () =>
    app.backend.received().filter(({ method, address }) => method === 'PUT' && /requests/.test(address))
  await expect.poll(() => saves().length).toBe(1)
})

test('a sick leave that is refused stays on its step, and ends only with both of its days', async () => {
  const page = await openInbox('lucia.vidal@miravalle.example')
  await startRequest(page, 'Baja médica')
  const next = (name: string) => form(page).getByRole('button', { name }).click()
  await next('Añadir parte de baja más tarde')
  await form(page).getByLabel('Tipo de baja:').selectOption({ label: 'Enfermedad común' })
  const day = workingDay(new Date(), 40)
  await form(page).getByLabel('Desde:').fill(day)
  expect(await form(page).getByLabel('Hasta:').inputValue()).toBe(day)
  await form(page).getByLabel('Hasta:').fill('')
  await next('Continuar')

  app.backend.answer('/api/requests', { method: 'POST', status: 500 })
  await next('Enviar')
  await failed(page).waitFor()
  await next('Enviar')
  await page.locator('ion-modal').first().waitFor({ state: 'detached' })
  expect(sent('POST').at(-1)?.body).toMatchObject({
    data: { sickness_type: { code: 'common_sickness' }, endDate: null },
  })

  const boss = await openInbox('marta.ibanez@miravalle.example')
  await showTeam(boss)
  await openRow(boss, day.split('-').reverse().join('/'))
  await boss.getByRole('button', { name: 'Confirmar alta médica' }).click()
  await boss.getByText('No se puede aprobar el trámite sin fecha de inicio y de fin').waitFor()
  expect(app.backend.received().some(({ query }) => query.action === 'close')).toBe(false)
})
