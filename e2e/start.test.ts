import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { companyId } from '../backend/sample/ids.ts'
import type { PersistedSettings } from '../src/core/persistentStorage.ts'
import { useApp } from './app.ts'
import { openAgain, phone, requestsOf, type PhoneInHand } from './phone.ts'

declare const quorvelinPhone: PhoneInHand

const app = useApp()
const ana = 'ana.ruiz@miravalle.example'
const marta = 'marta.ibanez@miravalle.example'

const requestOf = async (type: string) => (await requestsOf(app.address, ana, type))[0]

const backedUp = (page: Page, key: keyof PersistedSettings) =>
  page.evaluate(
    (name) => JSON.parse(sessionStorage.getItem('quorvelin-prefs') ?? '{}')[`quorvelin-${name}`] as unknown,
    key,
  )

const tabOf = (page: Page) => page.locator('.tab-nav [aria-current]').textContent()

test('a first start asks to sign in and keeps the push registration for whoever does', async () => {
  const page = await app.open({ before: phone({ platform: 'ios' }) })
  await page.waitForURL(/new-signIn/)
  expect(await backedUp(page, 'useLocalProxy')).toBe('true')
  expect(await backedUp(page, 'token')).toBe('"push-registration"')
})

test('a phone whose web view was wiped goes on with the session in its backup', async () => {
  // Nobody is checked who has not asked for it.
  const page = await openAgain(app, ana, { platform: 'android', biometrics: 'available' })
  await page.waitForURL(/android\/clocking/)
  const [{ body }] = app.backend.received('/api/devices/phone-1').slice(-1)
  expect(body).toMatchObject({ username: ana, token: 'push-registration', appVersion: '1.0.0' })
})

const absence = async () => ({
  companies_id: companyId('miravalle'),
  entity: 'request',
  value: { _id: await requestOf('vacation'), type: 'vacation' },
})

test.each([
  ['android', 'default', 'android'],
  ['ios', 'authenticate', 'tabs'],
] as const)(
  'on %s a notification that opened the app waits for the owner',
  async (platform, gate, layout) => {
    const notification = await absence()
    const script = { platform, biometrics: 'available', openedBy: { notification } } as const
    const page = await openAgain(app, ana, script, { touchIdEnabled: true })
    await page.waitForURL(new RegExp(`#/${gate}$`))
    await page.waitForTimeout(1000)
    expect(page.url()).toContain(`#/${gate}`)
    expect(app.backend.received('/api/employees')).toEqual([])

    await page.evaluate(() => quorvelinPhone.answerCheck(true))
    await page.waitForURL(new RegExp(`/${layout}/inbox/vacation/${notification.value._id}$`))
    await page.getByRole('button', { name: 'Atrás' }).last().click()
    await page.waitForURL(new RegExp(`/${layout}/inbox$`))
    expect(await backedUp(page, 'notification')).toBeUndefined()
  },
)

test('whoever fails the check has to sign in, and is led nowhere', async () => {
  const page = await openAgain(
    app,
    ana,
    { platform: 'android', biometrics: 'available', openedBy: { notification: await absence() } },
    { touchIdEnabled: true },
  )
  await page.waitForTimeout(500)
  await page.evaluate(() => quorvelinPhone.answerCheck(false))
  await page.waitForURL(/new-signIn/)
  expect(await backedUp(page, 'notification')).toBeUndefined()
})

test.each([
  ['android', 'locked-out', /new-signIn/],
  ['ios', 'locked-out', /new-signIn/],
  ['ios', 'available', /authenticate/],
  ['ios', 'missing', /tabs\/clocking/],
] as const)('on %s a biometric check that is %s leads to %s', async (platform, biometrics, address) => {
  const page = await openAgain(app, ana, { platform, biometrics }, { touchIdEnabled: true })
  await page.waitForURL(address)
})

test('a notification shows its request also over an open form, which keeps what was typed', async () => {
  const page = await openAgain(app, ana, { platform: 'ios' })
  await page.getByRole('button', { name: 'Trámites' }).click()
  const notes = page.locator('ion-modal').getByLabel('Notas')
  async function openForm() {
    await page.getByRole('button', { name: 'Crear trámite' }).click()
    await page.locator('ion-modal').getByText('Vacaciones', { exact: true }).click()
    await notes.waitFor()
  }
  await openForm()
  await notes.fill('Viaje a Lugo')

  const notification = await absence()
  await page.evaluate((payload) => quorvelinPhone.tap(payload), notification)
  await page.waitForURL(new RegExp(`/tabs/inbox/vacation/${notification.value._id}$`))
  await page.locator('ion-modal').waitFor({ state: 'detached' })
  await page.getByRole('button', { name: 'Atrás' }).last().click()
  await openForm()
  expect(await notes.inputValue()).toBe('Viaje a Lugo')
})

test('a link that arrives before the settings are restored opens its request, with the inbox behind it', async () => {
  const link = {
    path: '/signature-redirection',
    args: { companies_id: companyId('miravalle'), requests_id: await requestOf('signature') },
  }
  const page = await openAgain(app, ana, { platform: 'ios', openedBy: { link } })
  await page.waitForURL(new RegExp(`/tabs/inbox/signature/${link.args.requests_id}$`))
  expect(await tabOf(page)).toBe('Trámites')
})

test('a magic link signs in and opens the request it was sent for', async () => {
  const value = { _id: await requestOf('vacation'), type: 'vacation' }
  const token = app.backend.magicLink(ana, { entity: 'request', value })
  const link = { path: '/magic-link-redirection', args: { token } }
  const page = await app.open({ before: phone({ platform: 'ios', openedBy: { link } }) })
  await page.waitForURL(new RegExp(`/tabs/inbox/vacation/${value._id}$`))
})

test('a magic link of somebody else leaves nothing of the session it ends', async () => {
  // A long list comes in several pages.
  const listings = () =>
    app.backend.received('/api/requests').filter(({ query }) => !String(query.filter_opts).includes('skip'))
      .length
  const page = await openAgain(app, ana, { platform: 'ios' })
  await page.getByRole('button', { name: 'Trámites' }).click()
  await expect.poll(listings).toBe(1)
  // What he was about to send must not go out in the name of the next.
  await page.getByRole('button', { name: 'Crear trámite' }).click()
  await page.locator('ion-modal').getByText('Vacaciones', { exact: true }).waitFor()
  const link = { path: '/magic-link-redirection', args: { token: app.backend.magicLink(marta) } }
  await page.evaluate((opened) => quorvelinPhone.openLink(opened), link)
  await page.waitForURL(/tabs\/clocking/)
  await page.locator('ion-modal').waitFor({ state: 'detached' })
  await page.getByRole('button', { name: 'Trámites' }).click()
  await expect.poll(listings).toBe(2)
})

test('a payslip of the other company changes the company and says so', async () => {
  const page = await openAgain(app, marta, { platform: 'ios' })
  await page.waitForURL(/tabs\/clocking/)
  await page.getByRole('button', { name: 'Mi empresa' }).click()
  await page.getByText('Compañeros').click()
  await page.waitForURL(/tabs\/(?!company$|clocking)/)
  const notification = {
    companies_id: companyId('logistica'),
    company: { _id: companyId('logistica'), name: 'Miravalle Logística' },
    entity: 'payroll',
    value: { name: 'nomina.pdf' },
  }
  const tap = () => page.evaluate((payload) => quorvelinPhone.tap(payload), notification)

  // What cannot be loaded must not become the company for which the user clocks in.
  app.backend.answer('/api/companies', { status: 500 })
  await tap()
  await page.getByText('Miravalle Logística').waitFor()
  await page.getByText('Inténtalo de nuevo').waitFor()
  await expect.poll(() => backedUp(page, 'companyID')).toBe(JSON.stringify(companyId('miravalle')))
  expect(await backedUp(page, 'notification')).toBeUndefined()

  await tap()
  await page.waitForURL(/tabs\/payroll-list\/nomina\.pdf$/)
  expect(await backedUp(page, 'companyID')).toBe(JSON.stringify(notification.companies_id))
  expect(await tabOf(page)).toContain('Mi perfil')

  // The former company's people are not where he has left them.
  await page.getByRole('button', { name: 'Mi empresa' }).click()
  await page.waitForURL(/tabs\/company$/)
})
