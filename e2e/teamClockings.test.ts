import type { Page, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { companyId } from '../backend/sample/ids.ts'
import { useApp } from './app.ts'
import { earlierSignIn, openAgain } from './phone.ts'

const app = useApp()

const dialog = (page: Page) => page.locator('ion-modal')
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const decisions = () =>
  app.backend.received().filter(({ method, query }) => method !== 'GET' && query.action !== undefined)

async function openTeam(page: Page): Promise<void> {
  await page.locator('ion-segment-button').filter({ hasText: 'Equipo' }).click()
  await page.locator('.day').filter({ hasText: /[1-9]/ }).first().waitFor({ state: 'attached' })
}

test('a manager validates several clockings at once, also after the network has failed', async () => {
  const page = await openAgain(app, 'marta.ibanez@miravalle.example', { platform: 'android' })
  await openTeam(page)
  await button(page, 'Validar').click()
  await dialog(page).locator('ion-checkbox').first().waitFor()
  const person = dialog(page).locator('button[aria-pressed]').first()
  const name = (await person.textContent())!.trim()
  await person.click()
  const validate = dialog(page).getByRole('button', { name: /Validar \(\d+\)/ })

  await page.route('**/api/requests?multi_action*', (route) => route.abort())
  await validate.click()
  await page.locator('ion-toast').getByText('Inténtalo de nuevo').waitFor()
  await page.unroute('**/api/requests?multi_action*')

  app.backend.answer('/api/requests', { method: 'POST', delay: 300 })
  await validate.dblclick()
  await dialog(page).waitFor({ state: 'detached' })
  expect(decisions()).toHaveLength(1)
  expect(decisions()[0]).toMatchObject({ query: { multi_action: 'true', action: 'validate' } })

  await button(page, 'Validar').click()
  await dialog(page).locator('ion-checkbox').first().waitFor()
  expect(await dialog(page).getByText(name, { exact: true }).count()).toBe(0)
})

/** Somebody's clocking that waits for the manager. */
async function waitingClocking(manager: string) {
  const { storageState } = await earlierSignIn(app.address, manager)
  const [{ name, value }] = storageState.cookies
  const reply = await fetch(
    `${app.address}/api/employees?all_employees=true&companies_id=${companyId('logistica')}`,
    { headers: { cookie: `${name}=${value}` } },
  )
  type Clocking = { request_id: string; person_id: string; startDate: string; status: string }
  const people = (await reply.json()) as { companies_id: string; presences: Clocking[] }[]
  return people
    .filter(({ companies_id }) => companies_id === companyId('logistica'))
    .flatMap(({ presences }) => presences)
    .find(({ status }) => status === 'pending')!
}

test('a notification leads to the clocking of somebody in the team, which is approved once', async () => {
  const manager = 'ernesto.lara@miravalle-logistica.example'
  const { request_id: _id, person_id: employees_id, startDate } = await waitingClocking(manager)
  const value = { _id, type: 'clocking', employees_id, startDate }
  const page = await openAgain(app, manager, {
    platform: 'ios',
    openedBy: { notification: { companies_id: companyId('logistica'), entity: 'request', value } },
  })
  const approve = dialog(page).getByRole('button', { name: 'Aprobar' })
  const confirm = page.locator('ion-alert').getByRole('button', { name: 'Sí' })

  await approve.click()
  await page.route('**/api/requests/**', (route) => route.abort())
  await confirm.click()
  await page.locator('ion-toast').first().waitFor()
  await page.unroute('**/api/requests/**')

  // Only the answer gets lost.
  const lose = async (route: Route) => void (await route.fetch(), await route.abort())
  await page.route(/api\/requests\/.*action=close/, lose, { times: 1 })
  await approve.click()
  await confirm.click()
  await dialog(page).getByText('Aprobado', { exact: true }).waitFor()
  expect(decisions().map(({ query }) => query.action)).toEqual(['close'])
})

test('a team’s week that could not be loaded is no week without clockings', async () => {
  const page = await openAgain(app, 'ernesto.lara@miravalle-logistica.example', { platform: 'ios' })
  const none = page.getByText(/^No hay fichajes/)
  await page.route(/api.quadrant/, (route) => route.abort())
  await page.locator('ion-segment-button').filter({ hasText: 'Equipo' }).click()
  const again = button(page, 'Reintentar')
  await again.waitFor()
  expect(await none.count()).toBe(0)
  expect(await page.locator('.total').filter({ hasText: /\d/ }).count()).toBe(0)

  await page.unroute(/api.quadrant/)
  await page.evaluate(() => dispatchEvent(new Event('online')))
  await again.waitFor({ state: 'detached' })
  await page.locator('.total').filter({ hasText: /\d/ }).first().waitFor()
})
