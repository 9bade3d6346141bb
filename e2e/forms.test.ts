import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { idOf } from '../backend/ids.ts'
import { signIn, useApp } from './app.ts'

const app = useApp()

const safetyTest = idOf('form request:ana.ruiz:Prevención de riesgos en planta')

async function openTest(email: string, platform?: 'android'): Promise<Page> {
  const page = await app.open({ platform })
  await signIn(page, email)
  await page.locator('.week').first().waitFor({ state: 'attached' })
  const hash = `#/${platform ?? 'tabs'}/inbox/form/${safetyTest}`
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
})
