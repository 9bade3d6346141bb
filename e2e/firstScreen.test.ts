import { expect, test } from 'vitest'
import { signIn, useApp } from './app.ts'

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
