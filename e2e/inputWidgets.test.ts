import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useApp } from './app.ts'

const app = useApp()

async function openSample(name: string): Promise<Page> {
  const page = await app.open({ platform: 'ios' })
  await page.goto(new URL(`?platform=ios&samples=${name}`, page.url()).href)
  return page
}

test('what is typed stays as it is typed, while the view keeps numbers and masks', async () => {
  const page = await openSample('Inputs')

  const amount = page.getByLabel('Importe')
  expect(await amount.inputValue()).toBe('')
  await amount.pressSequentially('0.50')
  expect(await amount.inputValue()).toBe('0.50')

  const securityNumber = page.getByLabel('Seguridad social')
  await securityNumber.pressSequentially('28x1234')
  expect(await securityNumber.inputValue()).toBe('28/1234')
  await securityNumber.press('Backspace')
  expect(await securityNumber.inputValue()).toBe('28/123')

  const errorId = await page.getByLabel('Correo').getAttribute('aria-describedby')
  expect(await page.locator(`[id="${errorId}"]`).textContent()).toBe('El correo no es válido')
})

test('choices show what their view holds, also turned round', async () => {
  const page = await openSample('Choices')

  const allDates = page.getByRole('switch', { name: 'Todas las fechas' })
  await expect.poll(() => allDates.isChecked()).toBe(true)
  await page.getByText('Todas las fechas').click()
  await expect.poll(() => allDates.isChecked()).toBe(false)

  await page.getByText('Seleccionar todo').click()
  await expect.poll(() => page.getByRole('checkbox', { name: '13-03-2024' }).isChecked()).toBe(true)

  await page.getByText('English').click()
  await expect.poll(() => page.getByRole('radio', { name: 'Español' }).isChecked()).toBe(false)
})

test('people are found among thousands, chosen and taken out again', async () => {
  const page = await openSample('Pickers')
  const field = page.getByRole('button', { name: 'Solicitudes hechas por' })
  await field.click()

  const chooser = page.locator('ion-modal')
  const people = chooser.locator('.person')
  await people.first().waitFor()
  expect(await people.count()).toBeLessThan(60)

  const search = chooser.getByRole('searchbox')
  await search.fill('ana santos')
  await expect.poll(() => people.count()).toBe(3)
  await search.fill('persona.4998@')
  await chooser.getByText('persona.4998@').click()
  await chooser.getByText('Begoña Öztürk').click()
  await chooser.getByRole('button', { name: 'Ok' }).click()

  await chooser.waitFor({ state: 'detached' })
  expect(await field.locator('.person-chip').allTextContents()).toEqual([
    'María de los Desamp...',
    'Íñigo Ibáñez',
    'Xavier Haddad',
  ])
  expect(await field.evaluate((element) => element === document.activeElement)).toBe(true)
})
