import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { workingDay } from '../backend/clock.ts'
import { openRow, showTeam, signIn, useApp } from './app.ts'

const app = useApp()

const ana = 'ana.ruiz@miravalle.example'
const form = (page: Page) => page.locator('ion-modal').last()
const shown = (page: Page) => page.locator('.ion-page:not(.ion-page-hidden) ion-content')
const toast = (page: Page, text: RegExp) => page.locator('ion-toast').filter({ hasText: text })
const failed = /ha ocurrido un error al guardar/
/** Far enough from the sample requests, whatever today is; a Monday. */
function monday(): string {
  const date = new Date()
  date.setUTCDate(date.getUTCDate() + 60 + ((8 - ((date.getUTCDay() + 60) % 7)) % 7))
  return date.toISOString().slice(0, 10)
}

async function openInbox(page: Page, email = ana): Promise<void> {
  await signIn(page, email)
  await page.getByRole('navigation').getByRole('button', { name: 'Trámites' }).click()
}

async function startRequest(page: Page, kind: string): Promise<void> {
  await page.getByRole('button', { name: 'Crear trámite' }).click()
  await form(page).getByText(kind, { exact: true }).click()
  await page.locator('ion-modal').nth(1).waitFor()
}

const filed = () =>
  app.backend.received('/api/requests').filter(({ method, query }) => method === 'POST' && query.action)

test('a vacation is filed once, keeps what was typed when it was not stored, and is approved', async () => {
  const page = await app.open()
  await openInbox(page)
  await startRequest(page, 'Vacaciones')
  const send = form(page).getByRole('button', { name: 'Enviar' })
  const days = form(page).locator('strong')
  await days.filter({ hasText: /\d/ }).waitFor()
  expect(await send.isDisabled()).toBe(true)

  const [start, end] = [form(page).getByLabel('Desde:'), form(page).getByLabel('Hasta:')]
  await start.fill(monday())
  expect(await end.inputValue()).toBe(monday())
  await form(page).getByLabel('Notas:').fill('Boda de mi hermana')

  await page.route(/api\/requests\?.*action=save/, (route) => route.abort(), { times: 1 })
  await send.click()
  await toast(page, failed).waitFor()
  expect(await start.inputValue()).toBe(monday())
  expect(await form(page).getByLabel('Notas:').inputValue()).toBe('Boda de mi hermana')

  app.backend.forgetReceived()
  app.backend.answer('/api/requests', { method: 'POST', delay: 300 })
  await send.dblclick()
  await page.locator('ion-modal').first().waitFor({ state: 'detached' })
  expect(filed()).toHaveLength(1)

  const boss = await app.open()
  await openInbox(boss, 'luis.ortega@miravalle.example')
  await showTeam(boss)
  const [year, month, day] = monday().split('-')
  await openRow(boss, `${day}/${month}/${year}`)
  await boss.getByText('Ana Ruiz Gil', { exact: true }).waitFor()
  await boss.getByRole('button', { name: 'Aprobar' }).click()
  // Whoever has the newer views stays on the screen.
  await boss.getByText('Aprobado', { exact: true }).waitFor()
})

test('an absence is filed step by step; a refusal leaves the step as it was, and conflicts can be forced', async () => {
  const page = await app.open()
  await openInbox(page)
  await startRequest(page, 'Permiso')
  const next = (name: string) => form(page).getByRole('button', { name }).click()
  await next('Mudanza')
  await next('Añadir justificante más tarde')
  await form(page).getByLabel('Fecha de inicio:').fill(workingDay(new Date(), 16))
  await next('Continuar')
  await form(page).getByLabel('Población:').fill('Getafe')
  await next('Continuar')

  app.backend.answer('/api/requests', { method: 'POST', status: 500 })
  await next('Enviar')
  await toast(page, failed).waitFor()
  // On that day there is a vacation.
  await next('Enviar')
  await next('Guardar igualmente')
  await page.locator('ion-modal').first().waitFor({ state: 'detached' })
  expect(filed().at(-1)?.body).toMatchObject({
    data: { absence_type: 'moving_from_home', new_address: { city: 'Getafe' } },
  })
})

test('an approved vacation asks for its cancellation, and conflicts of a changed one show once', async () => {
  const page = await app.open()
  await openInbox(page)
  const start = workingDay(new Date(), -40).split('-').reverse().join('/')
  await openRow(page, `${start} - `)
  await page.getByRole('button', { name: 'Solicitar cancelación' }).click()
  await page.locator('ion-alert').getByRole('button', { name: 'Sí' }).click()

  // What is stored leads back to the inbox.
  await openRow(page, 'Viaje a Asturias')
  const steps = app.backend.received().map(({ query }) => query.action)
  expect(steps).toContain('cancel_approved')
  // From there on somebody who has been away before.
  await shown(page).getByLabel('Desde:').fill(workingDay(new Date(), -35))
  // The modal takes the focus out of this field too, which asks for another save.
  await shown(page).getByLabel('Notas:').click()
  await form(page).getByText('Se han detectado conflictos').waitFor()
  await page.waitForTimeout(500)
  expect(await page.locator('ion-modal').count()).toBe(1)
})
