import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { companyId } from '../backend/sample/ids.ts'
import type { PushPayload } from '../src/core/persistentStorage.ts'
import { showTeam, useApp } from './app.ts'
import { openAgain, requestsOf, type PhoneInHand } from './phone.ts'

declare const quorvelinPhone: PhoneInHand

const app = useApp()
const ana = 'ana.ruiz@miravalle.example'

const tap = (page: Page, notification: PushPayload) =>
  page.evaluate((payload) => quorvelinPhone.tap(payload), notification)

const payslip = { companies_id: companyId('miravalle'), entity: 'payroll', value: { name: 'nomina.pdf' } }
const tab = (page: Page, name: string) => page.locator('.tab-nav').getByRole('button', { name })
/** A screen that is left may still be on its way out. */
const back = (page: Page) => page.getByRole('button', { name: 'Atrás' }).last().click()
const pressBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('backbutton')))

test('each tab keeps its own history, and stays selected where the address does not name it', async () => {
  const page = await openAgain(app, ana, { platform: 'ios' })
  await page.waitForURL(/tabs\/clocking/)
  await tap(page, payslip)
  await page.waitForURL(/payroll-list\/nomina\.pdf/)
  expect(await tab(page, 'Mi perfil').getAttribute('aria-current')).toBe('page')

  await tab(page, 'Fichajes').click()
  await page.waitForURL(/tabs\/clocking/)
  await tab(page, 'Mi perfil').click()
  await page.waitForURL(/payroll-list\/nomina\.pdf/)
  await back(page)
  await page.waitForURL(/tabs\/profile/)

  // A second tap on the tab leads to where its section begins.
  await tap(page, payslip)
  await page.waitForURL(/payroll-list\/nomina\.pdf/)
  await tab(page, 'Mi perfil').click()
  await page.waitForURL(/tabs\/profile/)

  // What was opened from another section and left by its way back is gone for its own, too.
  const [vacation] = await requestsOf(app.address, ana, 'vacation')
  await page.evaluate((hash) => (location.hash = hash), `#/tabs/inbox/vacation/${vacation}`)
  await page.waitForURL(/inbox\/vacation/)
  await back(page)
  await page.waitForURL(/tabs\/profile/)
  await tab(page, 'Trámites').click()
  await page.waitForURL(/tabs\/inbox$/)
})

test('with the side menu every section is a new beginning, and the phone goes back by its own button', async () => {
  const page = await openAgain(app, ana, { platform: 'android' })
  await page.waitForURL(/android\/clocking/)
  await page.getByRole('button', { name: 'Menú' }).click()
  await page.locator('ion-menu').getByText('Mi empresa').click()
  await page.waitForURL(/android\/company/)
  const companyBar = page.getByRole('banner').filter({ hasText: 'Alimentación Miravalle' })
  await companyBar.getByRole('button', { name: 'Menú' }).waitFor()

  await tap(page, payslip)
  await page.waitForURL(/payroll-list/)
  // It does nothing while the wheel holds the screen, which may come a moment after the address.
  await page.waitForTimeout(800)
  await pressBack(page)
  await page.waitForURL(/android\/profile/)
  // From here it leaves the app, and does not wander through what came before.
  await pressBack(page)
  await page.waitForTimeout(500)
  expect(page.url()).toMatch(/android\/profile/)
})

test('with the side menu a section stands as it was left, without the request that was open', async () => {
  const manager = 'luis.ortega@miravalle.example'
  const [absence] = await requestsOf(app.address, manager, 'absence')
  const page = await openAgain(app, manager, { platform: 'android' })
  const screens = page.locator('#menu-content .ion-page')
  const rows = page.locator('#menu-content .ion-page:not(.ion-page-hidden) [role="listitem"]')
  const openInbox = async () => {
    await page.getByRole('button', { name: 'Menú' }).click()
    // Without waiting for it to come to rest, as somebody who knows his way.
    await page.locator('ion-menu').getByText('Trámites').dispatchEvent('click')
  }
  await openInbox()
  await showTeam(page)
  await page.getByRole('button', { name: 'Filtros' }).click()
  await page.locator('ion-modal').getByRole('button', { name: 'Vacaciones' }).click()
  await page.locator('ion-modal').getByRole('button', { name: 'Cerrar' }).click()
  await page.locator('ion-modal').waitFor({ state: 'detached' })
  await rows.first().waitFor()
  const listed = await rows.allTextContents()

  await tap(page, { ...payslip, entity: 'request', value: { _id: absence, type: 'absence' } })
  await page.waitForURL(`**/${absence}`)
  await tap(page, payslip)
  await page.waitForURL(/payroll-list/)
  await back(page)
  await page.waitForURL(/android\/profile/)
  await openInbox()
  await expect.poll(() => rows.allTextContents()).toEqual(listed)
  // The clockings, the requests and the profile.
  await expect.poll(() => screens.count()).toBe(3)
})

test('a request that stands on its screen is returned to also when the backend fails, any other tells', async () => {
  const [first, second] = await requestsOf(app.address, ana, 'absence')
  const page = await openAgain(app, ana, { platform: 'ios' })
  const request = (_id: string) => ({ ...payslip, entity: 'request', value: { _id, type: 'absence' } })
  await page.waitForURL(/tabs\/clocking/)
  await tap(page, request(first))
  await page.waitForURL(`**/inbox/absence/${first}`)
  await tab(page, 'Fichajes').click()
  await page.waitForURL(/tabs\/clocking/)

  app.backend.answer(`/api/requests/${first}`, { status: 500, times: 'always' })
  app.backend.answer(`/api/requests/${second}`, { status: 500 })
  await tab(page, 'Trámites').click()
  await page.waitForURL(`**/inbox/absence/${first}`)
  await page.waitForTimeout(500)
  expect(page.url()).toContain(first)

  // The first one has been asked for again behind its screen, and its failure told: that must not pass for this one's.
  await page.locator('ion-toast').waitFor({ state: 'detached' })
  await tap(page, request(second))
  await page.getByText('Inténtalo de nuevo').waitFor()
  await page.waitForURL(/tabs\/inbox$/)
  await tap(page, request(second))
  await page.waitForURL(`**/inbox/absence/${second}`)
})

test('a notification in the foreground is told, and has the session loaded anew', async () => {
  const page = await openAgain(app, ana, { platform: 'ios' })
  await page.waitForURL(/tabs\/clocking/)
  app.backend.forgetReceived()
  await page.evaluate(() => quorvelinPhone.receive('Tienes una solicitud nueva'))
  await page.getByText('Tienes una solicitud nueva').waitFor()
  await expect.poll(() => app.backend.received('/api/employees').length).toBe(1)
  expect(await page.evaluate(() => quorvelinPhone.vibrations)).toEqual([500])
  expect(page.url()).toMatch(/tabs\/clocking/)
})

test('several notifications during one load leave nothing in the way when it ends', async () => {
  const page = await openAgain(app, ana, { platform: 'ios' })
  await tab(page, 'Mi perfil').getByText(/^\d+$/).waitFor()
  app.backend.answer('/api/employees', { delay: 2000 })
  for (const message of ['La primera', 'La segunda']) {
    await page.evaluate((text) => quorvelinPhone.receive(text), message)
    await page.getByText(message).waitFor()
  }
  await page.locator('ion-loading').waitFor()
  await page.locator('ion-loading').waitFor({ state: 'detached', timeout: 6000 })
})

test('of two notifications in a row the second leads, also to its company', async () => {
  const page = await openAgain(app, 'marta.ibanez@miravalle.example', { platform: 'android' })
  await page.waitForURL(/android\/clocking/)
  app.backend.answer('/api/whoami/*', { delay: 1000 })
  await tap(page, { ...payslip, companies_id: companyId('logistica') })
  await tap(page, { ...payslip, entity: 'company' })
  await page.waitForURL(/android\/documents/)
  await page.waitForTimeout(1000)
  const company = await page.evaluate(() => localStorage.getItem('quorvelin-companyID'))
  expect(company).toBe(JSON.stringify(companyId('miravalle')))
})

test('the user sees that he is offline, and what he has not read', async () => {
  const page = await openAgain(app, ana, { platform: 'ios' })
  await tab(page, 'Mi perfil').getByText(/^\d+$/).waitFor()
  await page.context().setOffline(true)
  await page.getByText('Sin conexión a Internet').waitFor()
  await page.context().setOffline(false)
  await page.getByText('Sin conexión a Internet').waitFor({ state: 'detached' })
})

test('a company that only clocks shows nothing else but the profile', async () => {
  const page = await openAgain(app, 'paula.rey@aldebaran.example', { platform: 'ios' })
  await tab(page, 'Fichajes').waitFor()
  expect(await page.locator('.tab-nav button .title').allTextContents()).toEqual(['Fichajes', 'Mi perfil'])
})

test('an address that is no screen of this phone leaves the user where he is', async () => {
  const page = await openAgain(app, ana, { platform: 'ios' })
  await page.waitForURL(/tabs\/clocking/)
  for (const address of ['/nowhere', '/android/profile', '/tabs/nowhere', '/default']) {
    await page.evaluate((hash) => (location.hash = hash), address)
    await page.waitForURL(/tabs\/clocking/)
  }
  await tab(page, 'Mi perfil').click()
  await page.getByText('Cerrar sesión').waitFor()
})

test.each(['inbox', 'profile_shifts'])(
  'what could not be loaded in %s comes with the connection',
  async (address) => {
    const page = await openAgain(app, 'hugo.santos@miravalle.example', { platform: 'android' })
    await page.waitForURL(/clocking/)
    await page.route(/api\/(requests|quadrant)/, (route) => route.abort())
    await page.evaluate((hash) => (location.hash = hash), `#/android/${address}`)
    const again = page.getByRole('button', { name: 'Reintentar' }).filter({ visible: true })
    await again.waitFor()
    await page.unroute(/api\/(requests|quadrant)/)
    app.backend.forgetReceived()
    const called = address === 'inbox' ? '/api/requests' : '/api/quadrant'
    const answered = page.waitForResponse((response) => response.url().includes(called))
    await page.evaluate(() => dispatchEvent(new Event('online')))
    await answered
    await again.waitFor({ state: 'detached' })
    expect(app.backend.received(called)).toHaveLength(1)
  },
)
