import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Biometrics } from '../src/platform/biometrics.ts'
import { signIn, useApp } from './app.ts'
import { openAgain, type PhoneInHand } from './phone.ts'

declare const quorvelinPhone: PhoneInHand & { biometrics: Biometrics }

const app = useApp()
const ana = 'ana.ruiz@miravalle.example'

async function openProfile(email = ana): Promise<Page> {
  const page = await app.open()
  await signIn(page, email)
  await page.getByText('Mi perfil').click()
  await page.getByText('Mi información').waitFor()
  return page
}

test('a photo that could not be stored leaves the old one, and can be sent again', async () => {
  const page = await openProfile()
  const photo = page.locator('.profile-picture img')
  const address = () => photo.getAttribute('src')
  await expect.poll(address).toMatch(/foto\.png/)

  const picture = Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  )
  const send = async () => {
    const chooser = page.waitForEvent('filechooser')
    await page.getByText('Cambiar foto').click()
    await (await chooser).setFiles({ name: 'yo.png', mimeType: 'image/png', buffer: picture })
    await page.getByRole('button', { name: 'Guardar' }).click()
  }
  app.backend.answer('/api/files/employees/*', { method: 'POST', status: 500 })
  await send()
  await page.getByText('Error al subir la foto').waitFor()
  expect(await address()).toMatch(/foto\.png/)

  await send()
  await expect.poll(address).toMatch(/Ana_Ruiz_Foto_de_perfil\.jpg/)
})

test('the PIN shows only to who the phone knows', async () => {
  const page = await openAgain(app, ana, { platform: 'android' }, { touchIdEnabled: false })
  await page.getByRole('button', { name: 'Menú' }).click()
  await page.getByText('Mi perfil').first().click()
  const entry = page.getByText('Mi PIN')
  const setState = (state: 'locked-out' | 'available') =>
    page.evaluate((now) => (quorvelinPhone.biometrics.state = async () => now), state)

  await setState('locked-out')
  await entry.click()
  await setState('available')
  await entry.click()
  await page.evaluate(() => quorvelinPhone.answerCheck(false))
  await page.waitForTimeout(300)
  expect(page.url()).toMatch(/profile$/)

  await entry.click()
  await page.evaluate(() => quorvelinPhone.answerCheck(true))
  await page.getByRole('heading', { name: /^\d{4}$/ }).waitFor()
})

test('in the newer views a language holds once the backend has taken it', async () => {
  const page = await openProfile('hugo.santos@miravalle.example')
  await page.getByText('Cambiar idioma').click()
  const english = page.locator('#language-en')
  app.backend.answer('/api/users/language', { status: 500 })
  await english.click()
  await page.locator('ion-toast').waitFor()
  app.backend.answer('/api/users/language', { status: 200, body: '<html>Sign in</html>' })
  await english.click()
  await page.locator('ion-toast').nth(1).waitFor()
  expect(await page.locator('#language-es').isChecked()).toBe(true)

  await english.click()
  await page.getByRole('heading', { name: 'Change language' }).waitFor()
  expect(await english.isChecked()).toBe(true)
})

test('the balances follow the session, and an answer that failed leaves what was known', async () => {
  const page = await openProfile()
  const entry = page.locator('#profileInfoList').getByText('Mis vacaciones')
  await entry.click()
  await page.getByText('23 días laborables').waitFor()
  await page.getByRole('button', { name: 'Atrás' }).click()

  app.backend.answer('/api/dashboard/vacations', { status: 500 })
  await entry.click()
  await page.locator('ion-toast').waitFor()
  expect(await page.getByText('23 días laborables').isVisible()).toBe(true)
})

test.each([
  ['Mis fichajes', 'ivan.duarte@miravalle-logistica.example', '/api/quadrant', /Total|Horas trabajadas/],
  ['Mis fichajes', 'hugo.santos@miravalle.example', '/api/employees/*', /Aprobad/],
  ['Mis gastos', 'hugo.santos@miravalle.example', '/api/requests', /Aprobad.+ €|Aprobad.+ EUR/],
  ['Mis gastos', ana, '/api/requests', /Aprobad.+ €|Aprobad.+ EUR/],
  ['Mis vacaciones', ana, '/api/dashboard/vacations', /días laborables/],
])(
  '"%s" of %s says that it could not be loaded, not that there is nothing',
  async (entry, email, address, shown) => {
    const page = await openProfile(email)
    app.backend.answer(address, { status: 500 })
    await page.locator('#profileInfoList').getByText(entry).click()
    const again = page.getByRole('button', { name: 'Reintentar' })
    await again.waitFor()
    expect(await page.getByText(shown).count()).toBe(0)
    await again.click()
    await page.getByText(shown).first().waitFor()
  },
)
