import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { receipt } from '../backend/files/pictures.ts'
import { signIn, useApp } from './app.ts'
import { phone, requestsOf } from './phone.ts'

const app = useApp()
const hugo = 'hugo.santos@miravalle.example'
const marta = 'marta.ibanez@miravalle.example'

const modal = (page: Page) => page.locator('ion-modal').last()
const saves = () =>
  app.backend
    .received()
    .filter(
      ({ method, address, query }) => method !== 'GET' && address.startsWith('/api/requests') && query.action,
    )

async function open(email: string, address: string, type: string, status: string): Promise<Page> {
  const page = await app.open()
  await signIn(page, email)
  await page.waitForURL(/#\/tabs\//)
  const ids = await requestsOf(app.address, hugo, type)
  const records = await page.evaluate(
    (wanted) => Promise.all(wanted.map(async (id) => (await fetch(`/api/requests/${id}`)).json())),
    ids,
  )
  const { _id } = (records as { _id: string; status: string }[]).find((record) => record.status === status)!
  await page.evaluate((hash) => (location.hash = hash), `#/tabs/${address}/${_id}`)
  return page
}

test('sheets are handed in with their pictures, each under a name of its own', async () => {
  const pictures = ['one', 'two'].map(
    (name) => `data:image/png;base64,${receipt(name, 300).toString('base64')}`,
  )
  const page = await app.open({ before: phone({ platform: 'ios', pictures }) })
  await signIn(page, 'ana.ruiz@miravalle.example')
  await page.getByRole('navigation').getByRole('button', { name: 'Trámites' }).click()
  await page.getByRole('button', { name: 'Crear trámite' }).click()
  await modal(page).getByText('Parte de horas', { exact: true }).click()
  for (const count of [1, 2]) {
    await modal(page).getByRole('button', { name: 'Pulsa aquí para adjuntar foto' }).click()
    await page.locator('ion-action-sheet').getByRole('button', { name: 'Cámara' }).click()
    await expect.poll(() => modal(page).locator('li img').count()).toBe(count)
  }
  await modal(page).getByRole('button', { name: 'Continuar' }).click()
  await modal(page).getByRole('button', { name: 'Enviar' }).click()
  await page.locator('ion-modal').first().waitFor({ state: 'detached' })

  expect(saves()).toHaveLength(1)
  const files = app.backend.received().filter(({ address }) => address.includes('/time_sheet_report/'))
  const counters = files
    .filter(({ method }) => method === 'POST')
    .map(({ address }) => Number(/_Justificante_horas_(\d+)\.jpg$/.exec(address)?.[1]))
  expect(counters).toEqual([counters[0], counters[0] + 1])
})

test('somebody else may add notes and decide, and not change the day', async () => {
  const page = await open(marta, 'time-sheet', 'time_sheet', 'pending')
  const notes = page.getByLabel('Notas:')
  await notes.fill('Falta la firma')
  expect(await page.getByLabel('Fecha:').isDisabled()).toBe(true)
  await page.getByRole('button', { name: 'Rechazar' }).click()
  await page.locator('ion-alert').getByRole('button', { name: 'Sí' }).click()
  await page.getByText('Rechazado', { exact: true }).waitFor()
  expect(saves().map(({ query }) => query.action)).toEqual(['save', 'reject'])
  expect(await notes.isDisabled()).toBe(true)
})

test('looking at a night’s report changes nothing in it', async () => {
  const page = await open(marta, 'time-report', 'time_report', 'cancel_pending')
  await expect.poll(() => page.getByLabel('Hora de fin:').inputValue()).toBe('06:00')
  await page.getByRole('button', { name: 'Atrás' }).filter({ visible: true }).last().click()
  await page.waitForURL(/\/(inbox|clocking)$/)
  expect(saves()).toEqual([])
})
