/*
 * Runs two sample forms, Wizard and ClassicForm, in a browser page and checks what the user sees
 * against what the form reports. Each test opens a page of its own through openSample, finds
 * fields and buttons by their labels, and then reads either the field itself or the first line of
 * the page's log. The forms react some time after the input, so checks that hang on such a
 * reaction poll, while those that follow a finished wait read once.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useApp } from './app.ts'

const app = useApp()

async function openSample(name: string): Promise<Page> {
  const page = await app.open({ platform: 'ios' })
  await page.goto(`${app.address}/?platform=ios&samples=${name}`)
  return page
}

/**
 * Relies on the newest entry standing at the top of the log. An entry is the quoted name, a space
 * and the value as JSON, such as "amount" 12.54.
 */
const latest = (page: Page) => page.getByRole('log').locator('p').first().innerText()

test('a wizard is walked step by step, and back by its marks until the outcome shows', async () => {
  const page = await openSample('Wizard')
  const shownStep = () => page.getByRole('region').getAttribute('aria-label')
  const mark = (title: string) => page.getByRole('button', { name: title })

  await page.getByRole('button', { name: 'Siguiente' }).click()
  await page.getByText('Condición 1', { exact: true }).waitFor()
  await page.getByRole('button', { name: 'Siguiente' }).click()
  await page.getByLabel('Motivo').waitFor()
  // With a precision of -1 closeTo accepts a difference below 5, so the marks may stand between 45
  // and 55 pixels from the top of the viewport.
  expect(await page.locator('.marks').boundingBox()).toMatchObject({ y: expect.closeTo(50, -1) })
  expect(await page.evaluate(() => document.activeElement?.getAttribute('aria-label'))).toBe('Datos')

  // Nothing has been typed into Motivo yet, so sending must leave the wizard on this step, with
  // the mark of the end still out of reach.
  await page.getByRole('button', { name: 'Enviar' }).click()
  expect(await shownStep()).toBe('Datos')
  expect(await mark('4. Fin').isDisabled()).toBe(true)

  await mark('1. Tipo').click()
  // Ticking this box shortens the wizard by a step: Siguiente now leads from the first step
  // straight to Motivo, and the end, marked 4. Fin before, becomes 3. Fin.
  await page.getByLabel('Sin documento').check()
  await page.getByRole('button', { name: 'Siguiente' }).click()
  await page.getByLabel('Motivo').fill('Mudanza')
  await page.getByRole('button', { name: 'Enviar' }).click()
  await page.getByText('Solicitud enviada').waitFor()
  expect(await mark('1. Tipo').isDisabled()).toBe(true)
  expect(await mark('3. Fin').getAttribute('aria-current')).toBe('step')
})

test('an amount is read at each pause, and whoever goes on typing gets what he typed', async () => {
  const page = await openSample('ClassicForm')
  const amount = page.getByLabel('Importe')
  const shown = () => amount.inputValue()
  expect(await shown()).toBe('1250.50')

  await amount.fill('')
  await amount.pressSequentially('12,')
  // The pause drops the comma from the field, yet the 5 that follows must still count as a
  // decimal: 12.50 and not 125. The same goes for the 4, which gives 12.54 although the field
  // shows 12.50 at that moment.
  await expect.poll(shown).toBe('12')
  await amount.press('5')
  await expect.poll(shown).toBe('12.50')
  await amount.press('4')
  await expect.poll(() => latest(page)).toBe('"amount" 12.54')

  await amount.fill('1.234,56')
  await expect.poll(() => latest(page)).toBe('"amount" 1234.56')

  // The same at any speed, and what stays in the field is what is stored.
  await amount.fill('')
  // On its own the dot is read as a decimal point, so 1.234 shows as 1.23. Once ,56 follows, all
  // that was typed is read anew as 1.234,56, the dot separates thousands, and 1234.56 is stored.
  await amount.pressSequentially('1.234')
  await expect.poll(shown).toBe('1.23')
  await amount.pressSequentially(',56')
  await amount.blur()
  await expect.poll(() => latest(page)).toBe('"amount" 1234.56')
  for (const [typed, stays, stored] of [
    ['3,456', '3.46', '3.46'],
    ['7 euros', '7', '7'],
    ['nada', '', 'null'],
  ]) {
    await amount.fill(typed)
    await amount.blur()
    // The field is polled until it shows the outcome: rounded to two decimals, cut to its leading
    // number, or empty when there is none, which is stored as null.
    await expect.poll(shown).toBe(stays)
    expect(await latest(page)).toBe(`"amount" ${stored}`)
  }
})

test('a code is found by any of its fields and stays marked', async () => {
  const page = await openSample('ClassicForm')
  const open = (code: string) => page.getByRole('button', { name: code, exact: true }).click()
  const picker = page.locator('ion-modal')
  const rows = picker.getByRole('listitem')

  await open('coin')
  await picker.getByRole('searchbox').fill('LIBRA')
  await rows.filter({ hasText: 'GBP' }).click()
  await picker.waitFor({ state: 'detached' })
  expect(await latest(page)).toContain('"coin" {"code":"GBP"')
  await open('coin')
  // The search for LIBRA must be gone when the picker opens again: the 3 rows are back, and the
  // one with GBP carries the mark.
  await expect.poll(() => rows.count()).toBe(3)
  expect(await rows.filter({ has: page.getByRole('img', { name: 'Seleccionados' }) }).innerText()).toContain(
    'GBP',
  )
  await picker.getByRole('button', { name: 'Ok' }).click()
  await picker.waitFor({ state: 'detached' })

  await open('expenseCategory')
  await picker.getByRole('searchbox').fill('comida')
  await expect.poll(() => rows.allInnerTexts()).toEqual(['Comida'])
  await picker.getByRole('button', { name: 'Ok' }).click()
  await picker.waitFor({ state: 'detached' })

  await open('project')
  await picker.getByRole('searchbox').fill('p-0')
  await rows.first().waitFor()
  expect(await rows.count()).toBeLessThan(60)
  await rows.first().click()
  await picker.waitFor({ state: 'detached' })
  await open('project')
  await picker.getByRole('button', { name: 'Borrar selección' }).click()
  // Clearing leaves the picker open, so the button must vanish by itself before the marks are
  // counted; count() does not wait.
  await expect.poll(() => picker.getByRole('button', { name: 'Borrar selección' }).count()).toBe(0)
  expect(await picker.getByRole('img', { name: 'Seleccionados' }).count()).toBe(0)
})

test('an approver is found among 5,000 people', async () => {
  const page = await openSample('ClassicForm')
  await page.getByRole('button', { name: 'Aprobadores' }).click()
  const chooser = page.locator('ion-modal')
  await page.getByRole('dialog', { name: 'Buscar compañeros' }).waitFor()
  await chooser.getByRole('searchbox', { name: 'Buscar compañeros' }).fill('persona.4998@')
  await chooser.getByText('persona.4998@').click()
  await chooser.getByRole('button', { name: 'Ok' }).click()
  await chooser.waitFor({ state: 'detached' })
  expect(await latest(page)).toBe('"dismiss" ["person-4998"]')
  expect(await page.getByRole('button', { name: 'Aprobadores' }).innerText()).toContain('Xavier')
})
