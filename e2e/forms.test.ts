import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { idOf } from '../backend/ids.ts'
import { signIn, useApp } from './app.ts'

const app = useApp()

const testOf = (owner: string) => idOf(`form request:${owner}:Prevención de riesgos en planta`)
const safetyTest = testOf('ana.ruiz')

async function openTest(email: string, platform?: 'android', owner = 'ana.ruiz'): Promise<Page> {
  const page = await app.open({ platform, bridged: 'ios' })
  await signIn(page, email)
  await page.locator('.week').first().waitFor({ state: 'attached' })
  const hash = `#/${platform ?? 'tabs'}/inbox/form/${testOf(owner)}`
  await page.evaluate((address) => location.assign(address), hash)
  return page
}

const sent = (method: string, address: string) =>
  app.backend.received(address).filter((call) => call.method === method && call.query.get !== 'true')

test('a test is answered once, also when it could not be closed at first, and then shows its points', async () => {
  const boss = await openTest('luis.ortega@miravalle.example')
  await boss.getByText('El empleado todavía no ha respondido').waitFor()
  expect(await boss.getByRole('button', { name: 'Responder cuestionario' }).count()).toBe(0)

  const page = await openTest('ana.ruiz@miravalle.example', 'android')
  await page.getByRole('button', { name: 'Responder cuestionario' }).click()
  const form = page.locator('ion-modal')
  const next = form.getByRole('button', { name: 'Siguiente' })
  await form.getByText('Salir por la salida').click()
  await next.click()
  for (const gear of ['Gorro', 'Guantes', 'Calzado']) await form.getByText(gear).click()
  await next.click()
  await form.getByText('De agua').click()

  // Whoever closes the form finds it again as he has left it.
  await form.getByRole('button', { name: 'Cerrar' }).click()
  await form.waitFor({ state: 'detached' })
  await page.getByRole('button', { name: 'Responder cuestionario' }).click()
  await form.getByText('3/3').waitFor()
  await next.click()

  app.backend.answer(`/api/requests/${safetyTest}`, { method: 'PUT', status: 500 })
  const send = form.getByRole('button', { name: 'Enviar respuestas' })
  await send.click()
  await page.locator('ion-toast', { hasText: 'error' }).waitFor()
  await form.getByRole('button', { name: 'Atrás' }).click()
  await form.getByText('De CO₂').click()
  await next.click()
  await send.dblclick()
  await form.waitFor({ state: 'detached' })
  expect(sent('POST', '/api/forms')).toHaveLength(1)
  expect(
    app.backend
      .received()
      .filter(({ method, address }) => method === 'PUT' && address.startsWith('/api/forms/')),
  ).toHaveLength(1)

  await page.getByRole('button', { name: 'Mostrar resultado' }).click()
  await page.getByText('Resultado: 4 / 4').waitFor()

  // Given back to her, it takes what she ticks otherwise.
  await boss.evaluate((id) => {
    const headers = { 'content-type': 'application/json' }
    return fetch(`/api/requests/${id}?action=reopen`, { method: 'PUT', headers, body: '{"_patch":{}}' })
  }, safetyTest)
  const again = await openTest('ana.ruiz@miravalle.example')
  await again.getByRole('button', { name: 'Responder cuestionario' }).click()
  const goOn = again.getByRole('button', { name: 'Siguiente' })
  await goOn.click()
  await again.getByText('Calzado').click()
  await goOn.click()
  await goOn.click()
  await again.getByRole('button', { name: 'Enviar respuestas' }).click()
  await again.getByRole('button', { name: 'Mostrar resultado' }).click()
  await again.getByText('Resultado: 2 / 4').waitFor()
})

async function answerAll(form: Locator) {
  const next = form.getByRole('button', { name: 'Siguiente' })
  await form.getByText('Salir por la salida').click()
  await next.click()
  await form.getByRole('button', { name: 'Omitir' }).click()
  await form.getByText('De CO₂').click()
  await next.click()
}

test('answers whose arrival is uncertain are stored once, also after the form was put away', async () => {
  const page = await openTest('omar.benali@miravalle.example', undefined, 'omar.benali')
  const answer = page.getByRole('button', { name: 'Responder cuestionario' })
  await answer.click()
  const form = page.locator('ion-modal')
  await answerAll(form)

  // The answers arrive, and then the network is gone.
  await page.route('**/api/forms?*', async (route) => {
    if (route.request().method() === 'POST') await route.fetch()
    await route.abort('internetdisconnected')
  })
  const send = form.getByRole('button', { name: 'Enviar respuestas' })
  await send.click()
  await page.locator('ion-toast', { hasText: 'error' }).waitFor()
  await form.getByRole('button', { name: 'Cerrar' }).click()
  await form.waitFor({ state: 'detached' })

  await page.unroute('**/api/forms?*')
  await answer.click()
  await send.click()
  await page.getByRole('button', { name: 'Mostrar resultado' }).waitFor()
  expect(sent('POST', '/api/forms')).toHaveLength(1)
})

test('answers to a test that was answered on another phone are not stored beside those', async () => {
  const phones = [
    await openTest('ana.ruiz@miravalle.example'),
    await openTest('ana.ruiz@miravalle.example', 'android'),
  ]
  for (const page of phones) {
    await page.getByRole('button', { name: 'Responder cuestionario' }).click()
    await answerAll(page.locator('ion-modal'))
  }
  for (const page of phones) {
    await page.getByRole('button', { name: 'Enviar respuestas' }).click()
    await page.getByRole('button', { name: 'Mostrar resultado' }).waitFor()
  }
  await phones[1].locator('ion-toast').getByText('Algo ha cambiado mientras tanto').waitFor()
  expect(sent('POST', '/api/forms')).toHaveLength(1)
})
