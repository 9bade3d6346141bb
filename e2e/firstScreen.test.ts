import { expect, test } from 'vitest'
import { openRow, signIn, useApp } from './app.ts'

const app = useApp()

test.each([
  ['tabs', undefined, 'ana.ruiz@miravalle.example', /#\/tabs\/clocking$/],
  ['side menu', 'android', 'ana.ruiz@miravalle.example', /#\/android\/clocking$/],
  ['tabs', undefined, 'gonzalo.arrieta@miravalle.example', /#\/tabs\/inbox$/],
] as const)('with %s on %s, %s lands on the first screen', async (_, platform, email, address) => {
  const page = await app.open({ platform })
  await signIn(page, email)
  await page.waitForURL(address)

  // The stored sign-in brings the user back without asking again.
  await page.reload()
  await page.waitForURL(address)
})

test('a load that fails tells so, loses nothing and can be tried again', async () => {
  app.backend.answer('/api/employees', { status: 500 })
  const page = await app.open()
  await signIn(page, 'ana.ruiz@miravalle.example')
  await page.getByRole('alert').waitFor()
  expect(await page.evaluate(() => localStorage.getItem('quorvelin-userEmail'))).toContain('ana.ruiz')

  await page.getByRole('button', { name: 'Pulsa para entrar' }).click()
  await page.waitForURL(/#\/tabs\/clocking$/)
})

test('a session that the backend has ended leads back to the sign-in screen', async () => {
  const page = await app.open()
  await signIn(page, 'ana.ruiz@miravalle.example')
  await page.waitForURL(/#\/tabs\/clocking$/)
  app.backend.endSessions()
  await page.reload()
  await page.waitForURL(/#\/new-signIn$/)
})

test('what was on its way when the session ended does not cover the sign-in', async () => {
  const page = await app.open()
  const goToInbox = async () => {
    await signIn(page, 'ana.ruiz@miravalle.example')
    await page.getByRole('navigation').getByRole('button', { name: 'Trámites' }).click()
    await page.getByRole('listitem').first().waitFor()
  }
  const expectFreeSignIn = async () => {
    await page.waitForTimeout(1000)
    // A wheel that nobody stops would stay for longer.
    await expect.poll(() => page.locator('ion-modal, ion-loading').count(), { timeout: 5000 }).toBe(0)
  }
  await goToInbox()
  app.backend.endSessions(422)
  await openRow(page, 'Hospitalización')
  await page.getByLabel('E-mail').waitFor()
  await expectFreeSignIn()

  await goToInbox()
  let load = () => {}
  const loading = new Promise<void>((resolve) => (load = resolve))
  await page.route('**/assets/**', (route) => loading.then(() => route.continue()))
  await page.getByRole('button', { name: 'Crear trámite' }).click()
  app.backend.endSessions()
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await page.getByLabel('E-mail').waitFor()
  load()
  await expectFreeSignIn()
})
