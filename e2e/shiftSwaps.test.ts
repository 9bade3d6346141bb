import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { employeeId } from '../backend/sample/ids.ts'
import { showTeam, signIn, useApp } from './app.ts'

const app = useApp()
const emailOf = (login: string) => `${login}@miravalle-logistica.example`
const idOf = (login: string) => employeeId('logistica', emailOf(login))

async function openInbox(login: string): Promise<Page> {
  const page = await app.open()
  await signIn(page, emailOf(login))
  await page.getByRole('navigation').getByRole('button', { name: 'Trámites' }).click()
  return page
}

test('an exchange is written, agreed to and approved, and then changes both schedules', async () => {
  const page = await openInbox('ivan.duarte')
  await page.getByRole('button', { name: 'Crear trámite' }).first().click()
  await page.locator('ion-modal').getByText('Cambio de turno', { exact: true }).click()
  const step = page.locator('ion-modal section:not([hidden])')
  const pick = async (holder: string) => {
    await step.getByText(/^jueves/).click()
    await step.locator('details[open] details summary').first().click()
    await step.getByRole('button', { name: holder }).click()
  }
  await step.getByText('Cambiar un turno con un compañero').click()
  await step.getByRole('button', { name: 'La próxima semana' }).click()
  await pick('Iván Duarte')
  await step.getByText('Selecciona el turno que quieres a cambio').waitFor()
  await step.getByRole('button', { name: 'La próxima semana' }).click()
  await pick('Yolanda Sáez')
  await step.getByText('Se intercambiarán los turnos').waitFor()
  await step.getByLabel('Notas').fill('Por la boda')
  await step.getByRole('button', { name: 'Enviar' }).click()
  await page.locator('ion-modal').first().waitFor({ state: 'detached' })
  const [{ body }] = app.backend.received('/api/requests').filter(({ query }) => query.action === 'save')
  expect(Object.keys(body as object).sort()).toEqual([
    'companies_id',
    'data',
    'employees_id',
    'swap_type',
    'swaps',
    'type',
  ])
  const { swaps } = body as { swaps: { shift: { _id: string } }[] }

  const colleague = await openInbox('yolanda.saez')
  await colleague.getByText('Por la boda').click()
  // A browser repeats a call when the connection breaks before its answer.
  await colleague.route(/api\/requests\/.*action=save/, async (route) => {
    await route.fetch()
    await route.fulfill({ response: await route.fetch() })
  })
  await colleague.getByRole('button', { name: 'Aceptar' }).click()
  await colleague.getByText('Pendiente de aprobación del responsable').waitFor()

  const boss = await openInbox('cristina.bosch')
  await showTeam(boss)
  await boss.getByText('Por la boda').click()
  await boss.getByRole('button', { name: 'Aprobar' }).click()
  await boss.getByText('Aprobado').waitFor()
  const shiftsOf = (login: string) =>
    boss.evaluate(async (id) => {
      const reply = await fetch(`/api/employees/${id}`)
      return ((await reply.json()) as { shifts: { _id: string }[] }).shifts.map(({ _id }) => _id)
    }, idOf(login))
  expect(await shiftsOf('ivan.duarte')).toContain(swaps[1].shift._id)
  expect(await shiftsOf('yolanda.saez')).toContain(swaps[0].shift._id)
})
