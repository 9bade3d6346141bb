import { expect, test } from 'vitest'
import { signIn, useApp } from './app.ts'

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
