import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { workingDay } from '../backend/clock.ts'
import { openRow, showTeam, signIn, useApp, type OpenOptions } from './app.ts'
import { openAgain, requestsOf, type PhoneInHand } from './phone.ts'

declare const quorvelinPhone: PhoneInHand

const app = useApp()
const ana = 'ana.ruiz@miravalle.example'

const shown = (page: Page) => page.locator('.ion-page:not(.ion-page-hidden) ion-content')
const modal = (page: Page) => page.locator('ion-modal').last()
const pressBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('backbutton')))
const changes = () =>
  app.backend.received().filter(({ method, address }) => method === 'PUT' && /requests/.test(address))

async function goToInbox(page: Page, isAndroid = false): Promise<void> {
  if (isAndroid) {
    await page.getByRole('button', { name: 'Menú' }).click()
    await page.locator('ion-menu').getByText('Trámites').click()
  } else await page.getByRole('navigation').getByRole('button', { name: 'Trámites' }).click()
}

async function openInbox(email: string, options: OpenOptions = {}): Promise<Page> {
  const page = await app.open(options)
  await signIn(page, email)
  await goToInbox(page, options.platform === 'android')
  return page
}

async function startRequest(page: Page, kind: string): Promise<void> {
  await page.getByRole('button', { name: 'Crear trámite' }).click()
  await modal(page).getByText(kind, { exact: true }).click()
  await page.locator('ion-modal').nth(1).waitFor()
}

const openOvertime = (page: Page) => openRow(page, 'Auditoría de calidad')

test('an emptied time comes back, and what was typed outlives the session', async () => {
  const page = await openInbox(ana)
  await openOvertime(page)
  const start = shown(page).getByLabel('Hora de inicio')
  const time = await start.inputValue()
  expect(time).toMatch(/\d/)
  await start.fill('')
  await start.blur()
  await expect.poll(() => start.inputValue()).toBe(time)
  expect(changes()).toHaveLength(0)

  const notes = () => shown(page).getByLabel('Notas')
  await notes().fill('Con el auditor externo')
  app.backend.endSessions()
  await notes().blur()
  await signIn(page, ana)
  await goToInbox(page)
  await openOvertime(page)
  await expect.poll(() => notes().inputValue()).toBe('Con el auditor externo')
})

test('what could not be stored on leaving is tried again each time, and dropped by nobody but the user', async () => {
  const page = await openInbox(ana)
  await openOvertime(page)
  const notes = () => shown(page).getByLabel('Notas')
  const back = page.locator('.ion-page:not(.ion-page-hidden)').getByLabel('Atrás')
  const tab = page.getByRole('navigation').getByRole('button', { name: 'Mi perfil' })
  const answer = async (name: string) => {
    await page.locator('ion-alert').getByRole('button', { name }).click()
    // Until it has faded out, a tap would only join the try that has asked.
    await page.locator('ion-alert').waitFor({ state: 'detached' })
  }
  const tries = async (leave: () => Promise<void>) => {
    const before = changes().length
    await leave()
    await expect.poll(() => changes().length).toBeGreaterThan(before)
  }

  app.backend.answer('/api/requests/*', { method: 'PUT', status: 500, times: 'always' })
  await notes().fill('Con el auditor externo')
  await notes().blur()
  await page.locator('ion-toast').waitFor()
  await tries(() => tab.click())
  // A tap during that try would only join it.
  await page.waitForFunction(() => !document.querySelector('ion-loading'))
  for (const leave of [back, tab]) {
    await tries(() => leave.click())
    await answer('Cancelar')
    expect(await notes().inputValue()).toBe('Con el auditor externo')
  }

  app.backend.answer('/api/requests/*', { method: 'PUT' })
  await tries(() => tab.click())
  await page.waitForURL(/tabs\/profile$/)
  expect(JSON.stringify(changes().at(-1)!.body)).toContain('Con el auditor externo')

  // A line that hangs holds nobody.
  await goToInbox(page)
  await notes().fill('Sin respuesta')
  app.backend.answer('/api/requests/*', { method: 'PUT', delay: 60_000 })
  await tab.click()
  await answer('Descartar')
  await page.waitForURL(/tabs\/profile$/)
  // Nor is he asked again about what he has given up.
  await goToInbox(page)
  await expect.poll(() => notes().inputValue()).toBe('Con el auditor externo')
  await tab.click()
  await page.waitForURL(/tabs\/profile$/, { timeout: 8000 })
})

test('a notification that arrives while somebody writes leaves him his field', async () => {
  const page = await openAgain(app, ana, { platform: 'ios' })
  await goToInbox(page)
  await openOvertime(page)
  const notes = shown(page).getByLabel('Notas')
  await notes.fill('')
  await page.keyboard.type('Primera parte')
  app.backend.forgetReceived()
  await page.evaluate(() => quorvelinPhone.receive('Tienes una solicitud nueva'))
  // The last to be read anew is the open request.
  await expect
    .poll(() => app.backend.received(`/api/requests/${page.url().split('/').at(-1)}`).length)
    .toBe(1)
  await page.keyboard.type(' y segunda')
  expect(await notes.inputValue()).toBe('Primera parte y segunda')
})

test('two people who comment at the same time are both heard', async () => {
  const [page, boss] = await Promise.all([openInbox(ana), openInbox('luis.ortega@miravalle.example')])
  await showTeam(boss)
  await openRow(page, 'Viaje a Asturias')
  const start = workingDay(new Date(), 15).split('-').reverse().join('/')
  await openRow(boss, start)
  const comments = (of: Page) => shown(of).getByText('Comentarios')
  await Promise.all([comments(page).click(), comments(boss).click()])
  for (const [writer, text] of [
    [page, 'Duró hasta las seis'],
    [boss, 'Gracias, lo miro'],
  ] as const) {
    await modal(writer).getByRole('textbox').fill(text)
    await modal(writer).getByRole('button', { name: 'Enviar' }).click()
    await modal(writer).locator('.message', { hasText: text }).waitFor()
  }
  expect(await modal(boss).locator('.message').allInnerTexts()).toEqual([
    'Duró hasta las seis',
    'Gracias, lo miro',
  ])
})

test('a link in a question opens pages and screens, but no file that somebody has attached', async () => {
  const page = await openInbox(ana)
  await startRequest(page, 'Pregunta a RRHH')
  const file = '/_capacitor_file_/data/cache_documents/ab12.svg'
  await modal(page)
    .getByLabel('Pregunta:')
    .fill(
      `<p data-back>Lee <a href="${file}">el anexo</a>, <a href="${file}#/tabs/inbox">su final</a>, ` +
        '<a href="#/signIn">la entrada</a>, <a href="https://norma.example/7">la norma</a> y ' +
        // As it reads on a phone of the other layout.
        '<a href="#/android/calendar">tu calendario</a></p>',
    )
  await modal(page).getByRole('button', { name: 'Enviar' }).click()
  await page.locator('ion-modal').first().waitFor({ state: 'detached' })

  const reader = await openInbox('rosa.camino@miravalle.example')
  const visited: string[] = []
  await reader.context().route(/_capacitor_file_|norma\.example/, (route) => {
    visited.push(route.request().url())
    return route.fulfill({ contentType: 'text/html', body: 'Visited' })
  })
  await showTeam(reader)
  await openRow(reader, 'el anexo')
  const text = shown(reader).locator('p', { hasText: 'el anexo' })
  for (const link of ['el anexo', 'su final', 'la entrada', 'la norma']) await text.getByText(link).click()
  await expect.poll(() => visited).toEqual(['https://norma.example/7'])
  expect(await text.getAttribute('data-back')).toBeNull()
  await text.getByText('tu calendario').click()
  await reader.getByRole('button', { name: 'iCal' }).waitFor()
  await reader.getByRole('banner').filter({ hasText: 'Calendario' }).getByLabel('Atrás').click()
  await text.waitFor()
})

test('the phone’s back button goes step by step, and holds a form that is being sent', async () => {
  const page = await openInbox(ana, { platform: 'android' })
  await startRequest(page, 'Permiso')
  await modal(page).getByRole('button', { name: 'Mudanza' }).click()
  await modal(page).getByRole('button', { name: 'Añadir justificante más tarde' }).waitFor()
  await pressBack(page)
  await modal(page).getByRole('button', { name: 'Mudanza' }).waitFor()
  await pressBack(page)
  // Where "Cerrar" leads, too.
  await page.locator('ion-modal').first().waitFor({ state: 'detached' })

  await startRequest(page, 'Vacaciones')
  await modal(page).getByLabel('Desde:').fill('2027-03-01')
  await modal(page).getByLabel('Notas').fill('Inventario')
  app.backend.answer('/api/requests', { method: 'POST', status: 500, delay: 1000 })
  await modal(page).getByRole('button', { name: 'Enviar' }).click()
  await page.locator('ion-loading').waitFor()
  await pressBack(page)
  await page.locator('ion-toast').waitFor()
  expect(await modal(page).getByLabel('Notas').inputValue()).toBe('Inventario')
})

test('whoever looks at a conflict finds his new request again', async () => {
  const page = await openInbox(ana)
  const [vacation] = await requestsOf(app.address, ana, 'vacation')
  const open = () => startRequest(page, 'Vacaciones')
  const notes = () => modal(page).getByLabel('Notas')
  await open()
  await modal(page).getByLabel('Desde:').fill('2027-03-01')
  await notes().fill('Boda de mi hermana')
  const events = [{ request_type: 'vacation', request_id: vacation }]
  const body = { type: 400, conflicts: [{ type: 'existing_vacation', events }] }
  app.backend.answer('/api/requests', { method: 'POST', status: 400, body })
  await modal(page).getByRole('button', { name: 'Enviar' }).click()
  await modal(page).locator('ion-list ion-item').first().click()
  await page.waitForURL(/inbox\/vacation\//)
  await page.locator('ion-modal').first().waitFor({ state: 'detached' })
  await shown(page).getByLabel('Notas').waitFor()
  await page.locator('.ion-page:not(.ion-page-hidden)').getByLabel('Atrás').click()
  await open()
  expect(await notes().inputValue()).toBe('Boda de mi hermana')
})

test('an approval that is forced past a conflict leaves the user on the request as it stands', async () => {
  const page = await openInbox('marta.ibanez@miravalle.example')
  await showTeam(page)
  await openRow(page, 'Hugo Santos')
  const approve = page.getByRole('button', { name: 'Aprobar' })
  await approve.waitFor()
  const body = { type: 400, conflicts: [{ type: 'existing_vacation', events: [] }] }
  app.backend.answer('/api/requests/*', { method: 'PUT', status: 400, body })
  await approve.click()
  await modal(page).getByRole('button', { name: 'Guardar igualmente' }).click()
  await expect.poll(() => changes().map(({ query }) => query.action)).toEqual(['close', 'save'])
  await page.locator('ion-modal').waitFor({ state: 'detached' })
  await page.waitForTimeout(800)
  expect(await approve.isVisible()).toBe(true)
  expect(await page.locator('ion-toast').count()).toBe(0)
})

test('a clocking that is being sent can be neither left nor sent again', async () => {
  const position = { latitude: 40.3083, longitude: -3.7327, accuracy: 12 }
  const page = await openAgain(app, ana, { platform: 'android', position })
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await button('Entrada').click()
  app.backend.answer('/api/requests', { method: 'POST', delay: 1000 })
  await button('Confirmar entrada').click()
  await pressBack(page)
  expect(await button('Cerrar').isDisabled()).toBe(true)
  await button('Salida').waitFor()
  const saves = app.backend.received('/api/requests').filter(({ method }) => method === 'POST')
  expect(saves).toHaveLength(1)
})
