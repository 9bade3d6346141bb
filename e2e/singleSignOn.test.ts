import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { secondFactorCode } from '../backend/sample/samplePeople.ts'
import type { GoogleAccount } from '../src/platform/googleAccount.ts'
import type { SignInBrowser } from '../src/platform/signInBrowser.ts'
import { enterCode, useApp } from './app.ts'
import { providerAnswer } from './openIdProvider.ts'
import { phone } from './phone.ts'

const app = useApp()
const ana = 'ana.ruiz@miravalle.example'

/** Runs inside the page. Without an address, the user closes whatever the provider shows. */
function installProviders(email: string | undefined): void {
  const signInBrowser: SignInBrowser = {
    async visit(address, returnAddress) {
      if (!email) return undefined
      const asked = new URL(address).searchParams
      const code = btoa(JSON.stringify({ email, nonce: asked.get('nonce') }))
      return `${returnAddress}?${new URLSearchParams({ code, state: asked.get('state')! })}`
    },
  }
  const googleAccount: GoogleAccount = {
    signIn: async () =>
      email ? { email, userId: '1', displayName: 'Ana', idToken: `stand-in-token:${email}` } : undefined,
    signOut: async () => {},
  }
  Object.assign(globalThis.quorvelinPhone!, { signInBrowser, googleAccount })
}

/** A phone on which this person is signed in at Microsoft, Google and Okta. */
async function openFor(email?: string): Promise<Page> {
  const providers = `(${installProviders})(${JSON.stringify(email)})`
  const page = await app.open({ before: `${phone({ platform: 'ios' })};${providers}` })
  await page.route(/microsoftonline|okta\.example/, (route) => {
    const request = route.request()
    const { status, body } = providerAnswer(request.url(), new URLSearchParams(request.postData() ?? ''))
    return route.fulfill({ status, json: body, headers: { 'access-control-allow-origin': '*' } })
  })
  return page
}

async function typeAddress(page: Page, address: string): Promise<void> {
  await page.getByLabel('E-mail').fill(address)
  await page.keyboard.press('Enter')
}

const press = (page: Page, name: string) => page.getByRole('button', { name }).click()

test.each([
  ['Microsoft, by the address', 'ana@sorvena.example', undefined],
  ['Okta, by the address', 'ana@peldra.example', undefined],
  ['Microsoft, by choice', 'ana@elsewhere.example', 'Entrar con Microsoft'],
  ['Google, by choice', 'ana@elsewhere.example', 'Entrar con Google'],
])('%s: whoever the provider vouches for is signed in', async (_, address, button) => {
  const page = await openFor(ana)
  await typeAddress(page, address)
  if (button) await press(page, button)
  await page.waitForURL(/tabs\/clocking/)
  expect(await page.evaluate(() => localStorage.getItem('quorvelin-userEmail'))).toBe(JSON.stringify(ana))
})

test('an account with a second factor is asked for its code', async () => {
  const page = await openFor('elena.prieto@miravalle.example')
  await typeAddress(page, 'elena@elsewhere.example')
  await press(page, 'Entrar con Google')
  await enterCode(page, secondFactorCode)
  await page.waitForURL(/tabs\/clocking/)
})

test('an account that the company does not know is told so, and the screen stays usable', async () => {
  const page = await openFor('stranger@elsewhere.example')
  await typeAddress(page, 'ana@peldra.example')
  await page.getByText('Esta cuenta no tiene acceso').waitFor()
  await press(page, 'Ok')
  expect(await page.getByLabel('E-mail').inputValue()).toBe('ana@peldra.example')
  expect(await page.getByRole('button', { name: 'Siguiente' }).isEnabled()).toBe(true)
})

test('whoever closes the provider’s page is told nothing and can go on', async () => {
  const page = await openFor()
  await typeAddress(page, 'ana@elsewhere.example')
  await press(page, 'Entrar con Microsoft')
  await press(page, 'Entrar con Google')
  await press(page, 'Tengo contraseña')
  expect(await page.getByRole('alertdialog').count()).toBe(0)
})

test('in a browser the buttons say that they need the phone', async () => {
  const page = await app.open()
  await typeAddress(page, ana)
  for (const name of ['Entrar con Microsoft', 'Entrar con Google']) {
    await press(page, name)
    await page.getByText('no está disponible en este dispositivo').waitFor()
    await press(page, 'Ok')
    await page.locator('ion-alert').waitFor({ state: 'detached' })
  }
})
