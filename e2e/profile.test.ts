import { expect, test } from 'vitest'
import type { Biometrics } from '../src/platform/biometrics.ts'
import { signIn, useApp } from './app.ts'
import { openAgain } from './phone.ts'

declare const quorvelinPhone: { biometrics: Biometrics }

const app = useApp()

test('from the profile the user changes the language and signs out, and the language stays', async () => {
  const page = await app.open()
  await signIn(page, 'ana.ruiz@miravalle.example')
  await page.getByText('Mi perfil').click()
  await page.getByText('Ana Ruiz Gil').waitFor()

  await page.getByText('Cambiar idioma').click()
  await page.getByRole('button', { name: 'Inglés' }).click()
  await page.getByText('Change language').waitFor()

  const signOut = async () => {
    await page.getByRole('button', { name: 'Sign out' }).click()
    await page.locator('ion-alert').getByRole('button', { name: 'Sign out' }).click()
  }
  const stored = () => page.evaluate(() => Object.keys(localStorage))

  // While the backend has not ended the session, the user stays signed in.
  app.backend.answer('/logout', { status: 500 })
  await signOut()
  await page.locator('ion-toast').waitFor()
  expect(await stored()).toContain('quorvelin-userID')

  await signOut()
  await page.waitForURL(/new-signIn/)
  expect(await stored()).toEqual(['quorvelin-language'])
  await page.getByRole('button', { name: 'Next' }).waitFor()
})

test('the check of the finger can be asked for only where the phone can check it', async () => {
  const page = await openAgain(app, 'ana.ruiz@miravalle.example', { platform: 'ios' })
  await page.getByText('Mi perfil').click()
  const finger = page.getByRole('switch', { name: 'Touch ID' })
  await finger.click()
  await page.getByText('no tiene configurada la huella').waitFor()
  expect(await finger.isChecked()).toBe(false)

  await page.evaluate(() => (quorvelinPhone.biometrics.state = async () => 'available'))
  await finger.click()
  await expect.poll(() => finger.isChecked()).toBe(true)
  expect(await page.evaluate(() => localStorage.getItem('quorvelin-touchIdEnabled'))).toBe('true')
})
