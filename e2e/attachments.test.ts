import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { receipt } from '../backend/files/pictures.ts'
import { signIn, useApp } from './app.ts'
import { phone } from './phone.ts'

const app = useApp()
const uploads = '/api/files/requests/*'

/** A group of the samples for somebody who has signed in, on a phone whose camera gives these pictures. */
async function openSample(sample: string, ...names: string[]): Promise<Page> {
  const pictures = names.map((name) => `data:image/png;base64,${receipt(name, 300).toString('base64')}`)
  const page = await app.open({ before: phone({ platform: 'ios', pictures }) })
  await signIn(page, 'ana.ruiz@miravalle.example')
  await page.waitForURL(/#\/tabs\//)
  await page.goto(`${app.address}/?samples=${sample}`)
  return page
}

async function openTicket(...names: string[]): Promise<Page> {
  const page = await openSample('Attachments', ...names)
  await page.locator('.documents li').first().waitFor()
  return page
}

async function attach(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Pulsa aquí para adjuntar foto' }).last().click()
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Cámara' }).click()
  await page.locator('ion-action-sheet').waitFor({ state: 'detached' })
}

const sent = () =>
  app.backend.received().filter(({ method, address }) => method === 'POST' && address.includes('/files/'))

test('pictures that did not arrive stay, and another try sends only those', async () => {
  const page = await openTicket('one', 'two')
  const cards = page.locator('.documents li')
  expect(await cards.count()).toBe(1)
  await page.getByRole('button', { name: 'addDocuments' }).click()
  const modal = page.locator('ion-modal')
  const send = modal.getByRole('button', { name: 'Añadir justificantes' })
  await modal.getByText('Pulsa aquí').waitFor()
  expect(await send.isDisabled()).toBe(true)
  await attach(page)
  await attach(page)
  expect(await modal.locator('li img').count()).toBe(2)

  app.backend.answer(uploads, { method: 'POST', status: 503 })
  app.backend.answer(uploads, { method: 'POST' })
  await send.dblclick()
  await modal.getByText('Ha ocurrido un error').waitFor()
  expect(sent()).toHaveLength(2)

  await send.click()
  await modal.getByText('Enhorabuena').waitFor()
  expect(sent()).toHaveLength(3)
  await modal.getByRole('button', { name: 'Cerrar' }).click()
  await expect.poll(() => cards.count()).toBe(3)
})

test('a receipt is replaced only by one that has arrived', async () => {
  const page = await openTicket('blurred', 'sharp', 'sharper')
  const cards = page.locator('.documents li')
  const name = () => cards.locator('.show').first().getAttribute('aria-label')
  const old = await name()

  app.backend.answer(uploads, { method: 'POST', status: 500 })
  await page.getByRole('button', { name: 'replacePicture' }).click()
  await page.locator('ion-toast').waitFor()
  expect(await name()).toBe(old)

  // It has arrived, and the old one could not be taken away: the next one is the receipt all the same.
  app.backend.answer(uploads, { method: 'DELETE', status: 500 })
  await page.getByRole('button', { name: 'replacePicture' }).click()
  await expect.poll(() => cards.count()).toBe(2)
  await expect.poll(() => page.locator('ion-loading').count()).toBe(0)
  await page.getByRole('button', { name: 'replacePicture' }).click()
  await expect.poll(name).toMatch(/_Justificante_gasto_\d+\.jpg$/)
  await expect.poll(() => cards.count()).toBe(1)

  await cards.getByRole('button', { name: 'Borrar' }).click()
  await page.locator('ion-alert').getByRole('button', { name: 'Sí' }).click()
  await expect.poll(() => cards.count()).toBe(0)
})

test('what the machine reads on a receipt reaches the form, and a failure changes nothing', async () => {
  const page = await openTicket('unread', 'read')
  const values = page.locator('output')
  app.backend.answer('/api/ticket_scan', { status: 500 })
  const add = page.getByRole('button', { name: 'Pulsa aquí para adjuntar foto' })
  await add.click()
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Cámara' }).click()
  await expect.poll(() => page.locator('.pictures img').count()).toBe(1)
  await expect.poll(() => app.backend.received('/api/ticket_scan').length).toBe(1)
  await page.locator('ion-loading').waitFor({ state: 'detached' })
  expect(await values.innerText()).toBe('')

  await attach(page)
  await expect.poll(() => values.innerText()).toMatch(/"amount":\d+/)
})

test('a new request is stored once, by its first picture, however often the others fail', async () => {
  const page = await openSample('NewerPictures', 'one', 'two')
  await page.getByRole('button', { name: 'Add pictures' }).click()
  await attach(page)
  await attach(page)
  app.backend.answer(uploads, { method: 'POST', status: 503 })
  app.backend.answer(uploads, { method: 'POST', delay: 500 })
  const send = page.getByRole('button', { name: 'Adjuntar documentos' })
  await send.click()
  expect(await page.locator('ion-modal').getByRole('button', { name: 'Cerrar' }).isDisabled()).toBe(true)
  await page.locator('ion-toast').waitFor()
  expect(await page.locator('.pictures img').count()).toBe(1)

  await send.click()
  await expect.poll(() => page.locator('.documents li').count()).toBe(2)
  const created = app.backend.received('/api/requests').filter(({ query }) => query.action)
  expect(created.map(({ query }) => query.action)).toEqual(['close'])
})
