import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { receipt } from '../backend/files/pictures.ts'
import { showTeam, signIn, useApp } from './app.ts'
import { phone } from './phone.ts'

const app = useApp()

async function openInbox(email: string): Promise<Page> {
  const page = await app.open()
  await signIn(page, email)
  await page.getByRole('button', { name: 'Trámites' }).click()
  return page
}

const stored = () => app.backend.received('/api/requests').filter(({ query }) => query.action === 'save')

test('remote work that could not be sent stays in its form, is stored once and approved', async () => {
  const page = await openInbox('ivan.duarte@miravalle-logistica.example')
  await page.getByRole('button', { name: 'Crear trámite' }).click()
  await page.locator('ion-modal ion-item', { hasText: 'Teletrabajo' }).click()
  const notes = page.getByRole('textbox', { name: 'Notas' })
  await notes.fill('Vienen a leer el contador')

  // The app itself lies on the phone; only the backend is out of reach.
  await page.route('**/api/requests?*', (route) => route.abort())
  const send = page.getByRole('button', { name: 'Enviar' })
  await send.click()
  await page.locator('ion-toast').waitFor()
  expect(await notes.inputValue()).toBe('Vienen a leer el contador')
  await page.unrouteAll()

  await send.dblclick()
  await notes.waitFor({ state: 'detached' })
  expect(stored()).toHaveLength(1)
  await page.getByText('Teletrabajo').first().waitFor()

  const boss = await openInbox('cristina.bosch@miravalle-logistica.example')
  await boss.getByText('Crear trámite').waitFor()
  await boss.locator('ion-loading').waitFor({ state: 'detached' })
  await showTeam(boss)
  await boss.getByText('Teletrabajo').first().click()
  await boss.getByRole('button', { name: 'Aprobar' }).click()
  await boss.getByText('Aprobado').waitFor()
  expect(await boss.getByRole('button', { name: 'Rechazar' }).count()).toBe(0)
})

test('what was being written when the session ended is there after signing in again', async () => {
  const email = 'ivan.duarte@miravalle-logistica.example'
  const page = await openInbox(email)
  const openForm = async () => {
    await page.getByRole('button', { name: 'Crear trámite' }).click()
    await page.locator('ion-modal ion-item', { hasText: 'Teletrabajo' }).click()
  }
  await openForm()
  await page.getByRole('textbox', { name: 'Notas' }).fill('Vienen a leer el contador')
  app.backend.endSessions()
  await page.getByRole('button', { name: 'Enviar' }).click()

  await page.waitForFunction(() => !document.querySelector('ion-modal'))
  await signIn(page, email)
  await page.getByRole('button', { name: 'Trámites' }).click()
  await openForm()
  expect(await page.getByRole('textbox', { name: 'Notas' }).inputValue()).toBe('Vienen a leer el contador')
})

test('what was written after the first picture had stored the request outlives the session, too', async () => {
  const email = 'ivan.duarte@miravalle-logistica.example'
  const picture = `data:image/png;base64,${receipt('one', 300).toString('base64')}`
  const page = await app.open({ before: phone({ platform: 'ios', pictures: [picture] }) })
  const openForm = async () => {
    await signIn(page, email)
    await page.getByRole('button', { name: 'Trámites' }).click()
    await page.getByRole('button', { name: 'Crear trámite' }).click()
    await page.locator('ion-modal ion-item', { hasText: 'Sugerencia' }).click()
  }
  await openForm()
  const [title, text] = [0, 1].map((place) => page.locator('ion-modal').getByRole('textbox').nth(place))
  await title.fill('Bicicletas')
  await text.fill('Un sitio')
  await page.getByRole('button', { name: 'Añadir foto' }).click()
  await page.getByRole('button', { name: 'Pulsa aquí para adjuntar foto' }).click()
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Cámara' }).click()
  await page.getByRole('button', { name: 'Adjuntar documentos' }).click()
  await page.getByText('Documentos', { exact: true }).waitFor()
  await text.fill('Un sitio cubierto')
  app.backend.endSessions()
  await page.getByRole('button', { name: 'Enviar' }).click()
  await page.waitForFunction(() => !document.querySelector('ion-modal'))

  await openForm()
  expect(await text.inputValue()).toBe('Un sitio cubierto')
})

test('a request that is stored in spite of a conflict leaves its form, and is withdrawn by one tap', async () => {
  const page = await openInbox('ivan.duarte@miravalle-logistica.example')
  await page.getByRole('button', { name: 'Crear trámite' }).click()
  await page.locator('ion-modal ion-item', { hasText: 'Teletrabajo' }).click()
  const send = page.getByRole('button', { name: 'Enviar' })
  const conflicts = [{ type: 'existing_vacation', events: [] }]
  app.backend.answer('/api/requests', { method: 'POST', status: 400, body: { type: 400, conflicts } })
  await send.click()
  await page.getByRole('button', { name: 'Guardar igualmente' }).dblclick()
  await send.waitFor({ state: 'detached' })
  expect(stored().map(({ body }) => (body as { force_conflict?: boolean }).force_conflict)).toEqual([
    undefined,
    true,
  ])
  // Its notes are still being saved when the tap ends that has left their field.
  await page.getByText('Teletrabajo').first().click()
  await page.getByRole('textbox', { name: 'Notas' }).fill('Al final no')
  app.backend.answer('/api/requests/*', { method: 'PUT', delay: 500 })
  await page.getByRole('button', { name: 'Cancelar' }).click({ delay: 60 })
  await page.getByText('Cancelado').waitFor()
})
