import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { signInAnswers } from '../backend/control/forcedAnswers.ts'
import { samplePassword, secondFactorCode } from '../backend/sample/samplePeople.ts'
import type { SecureStorage } from '../src/platform/secureStorage.ts'
import { enterCode, signIn, useApp } from './app.ts'
import { phone } from './phone.ts'

const app = useApp()
const ana = 'ana.ruiz@miravalle.example'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const passwordField = (page: Page) => page.getByRole('textbox', { name: 'Contraseña' })

/** Runs inside the page; like the phone's own, it outlives a restart of the app. */
function installSecureStorage(): void {
  const secureStorage: SecureStorage = {
    get: async (key) => sessionStorage.getItem(`secret-${key}`),
    set: async (key, value) => sessionStorage.setItem(`secret-${key}`, value),
    remove: async (key) => sessionStorage.removeItem(`secret-${key}`),
  }
  Object.assign(globalThis.quorvelinPhone!, { secureStorage })
}

test.each([
  ['refused', 'Usuario o contraseña incorrectos'],
  ['serverError', 'Ha ocurrido un error inesperado'],
  ['noBody', 'Ha ocurrido un error inesperado'],
] as const)('a sign-in answered with %s says so, and is one tap from the next try', async (answer, text) => {
  app.backend.answer('/login', signInAnswers[answer])
  const page = await app.open()
  await signIn(page, ana)
  await page.getByRole('alert').getByText(text).waitFor()
  expect(await passwordField(page).inputValue()).toBe(samplePassword)
  await press(page, 'Entrar')
  await page.waitForURL(/tabs\/clocking/)
})

test('whoever goes back while he is being signed in stays outside', async () => {
  app.backend.answer('/login', { delay: 1500 })
  const page = await app.open()
  await signIn(page, ana)
  await expect.poll(() => app.backend.received('/login').length).toBe(1)
  await press(page, 'Atrás')
  await page.waitForTimeout(2500)
  expect(page.url()).toMatch(/new-signIn$/)
  await signIn(page, ana)
  await page.waitForURL(/tabs\/clocking/)
})

test('a sign-in that the backend has dropped starts again from the address', async () => {
  app.backend.answer('/login', signInAnswers.sessionOver)
  const page = await app.open()
  await signIn(page, ana)
  await page.getByText('Ha ocurrido un error. Inténtalo de nuevo').waitFor()
  await press(page, 'Ok')
  await page.waitForURL(/new-signIn$/)
  expect(await page.getByLabel('E-mail').inputValue()).toBe(ana)
})

test('the second factor takes another try after a wrong code', async () => {
  const page = await app.open({ platform: 'android' })
  await signIn(page, 'elena.prieto@miravalle.example')
  await enterCode(page, '000000')
  await page.getByText('El código no es correcto').waitFor()
  // As authenticator apps show it.
  await enterCode(page, secondFactorCode.replace(/^.../, '$& '))
  await page.waitForURL(/android\/clocking/)
})

test('a saved password signs in with one tap, is never shown, and can be deleted', async () => {
  const page = await app.open({ before: `${phone({ platform: 'ios' })};(${installSecureStorage})()` })
  await signIn(page, ana)
  await press(page, 'Sí')
  await page.waitForFunction(() => sessionStorage.getItem('secret-email'))
  app.backend.endSessions()
  await page.reload()
  await page.waitForURL(/new-signIn$/)

  await press(page, 'Contraseña guardada')
  await page.getByRole('button', { name: 'Entrar con la contraseña guardada' }).waitFor()
  await page.context().setOffline(true)
  await press(page, 'Entrar con la contraseña guardada')
  await page.getByRole('alert').getByText('Sin conexión a Internet').waitFor()
  await page.context().setOffline(false)
  await page.getByLabel('E-mail').fill('somebody@else.example')
  await press(page, 'Siguiente')
  await press(page, 'Tengo contraseña')
  expect(await passwordField(page).inputValue()).toBe('')

  await press(page, 'Contraseña guardada')
  await press(page, 'Entrar con la contraseña guardada')
  await page.waitForURL(/tabs\/clocking/)
  app.backend.endSessions()
  await page.reload()
  await press(page, 'Contraseña guardada')
  await press(page, 'Eliminar contraseña guardada')
  await press(page, 'Sí')
  await press(page, 'Ok')
  await page.locator('ion-modal').waitFor({ state: 'detached' })
  expect(await page.getByRole('button', { name: 'Contraseña guardada' }).count()).toBe(0)
  expect(
    await page.evaluate(() => Object.keys(sessionStorage).filter((key) => key.startsWith('secret'))),
  ).toEqual([])
})

test('who asks for a magic link is told when it is on its way, and when it is not', async () => {
  const page = await app.open()
  await page.getByLabel('E-mail').fill(ana)
  await page.keyboard.press('Enter')
  app.backend.answer('/auth/magiclink', signInAnswers.serverError)
  await press(page, 'Recibir un enlace mágico')
  await page.getByText('Ha ocurrido un error. Inténtalo de nuevo').waitFor()
  await press(page, 'Ok')
  await press(page, 'Siguiente')
  app.backend.answer('/auth/magiclink', { delay: 1000 })
  await press(page, 'Recibir un enlace mágico')
  await page.locator('ion-loading').waitFor()
  await page.getByText('Enlace enviado').waitFor()
  await page.locator('ion-loading').waitFor({ state: 'detached' })
  expect(app.backend.lastMagicLink(ana)).toBeDefined()
})

test('a link that was used or has expired says so', async () => {
  const token = app.backend.magicLink(ana, undefined, -60)
  const link = { path: '/magic-link-redirection', args: { token } }
  const page = await app.open({ before: phone({ platform: 'ios', openedBy: { link } }) })
  await page.getByText('El enlace ha caducado').waitFor()
  await press(page, 'Ok')
  await page.getByLabel('E-mail').waitFor()
})
