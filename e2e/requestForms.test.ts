import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useApp } from './app.ts'

const app = useApp()

async function openForm(kind: string, viewer: 'new' | 'own' | 'other'): Promise<Page> {
  const page = await app.open({ platform: 'ios' })
  await page.goto(`${app.address}/?platform=ios&samples=RequestForms&kind=${kind}&viewer=${viewer}`)
  return page
}

/** What the form has asked to be saved, and the fields it has written. */
async function written(page: Page) {
  const log = await page.getByRole('log').innerText()
  const start = log.indexOf('{')
  return { saves: log.slice(0, start).trim(), data: JSON.parse(log.slice(start)).data }
}

test('a ticket is taxed with its amount, and with several lines by hand', async () => {
  const page = await openForm('expense', 'own')
  await page.getByLabel('Importe').fill('121')
  await page.getByLabel('Proveedor', { exact: true }).focus()
  await expect
    .poll(() => written(page))
    .toMatchObject({
      saves: 'save',
      data: { tax_lines: [{ tax_rate: 21, tax_base: 100, tax_amount: 21 }] },
    })

  await page.getByRole('button', { name: 'Introduce las líneas de IVA' }).click()
  await page.getByRole('button', { name: 'Añadir', exact: true }).click()
  await page.getByLabel('Base imponible').first().fill('50')
  await page.getByRole('textbox', { name: 'IVA %:' }).last().fill('10')
  await page.getByLabel('Base imponible').last().fill('55')
  // The fields of the line that is left must not show what was typed into the other's.
  await page.getByRole('button', { name: 'Borrar 1' }).click()
  await page.getByRole('button', { name: 'Cerrar' }).click()
  await expect.poll(() => page.getByRole('textbox', { name: 'IVA %:' }).inputValue()).toBe('10')
  expect((await written(page)).data.tax_lines).toEqual([{ tax_rate: 10, tax_base: 110, tax_amount: 11 }])
})

test('an allowance follows its days, its place and the accommodation', async () => {
  const page = await openForm('allowance', 'own')
  await page.getByLabel('días').fill('3')
  await page.getByText('Seleccionar lugar').click()
  await page.getByText('Territorio nacional').click()
  await page.getByText('33.60 €').waitFor()
  await page.getByText('Con pernocta').click()
  await page.getByText('160.02 €').waitFor()
  expect((await written(page)).data.amount).toBe(160.02)
})

test('a sick leave of which one day is known lasts that day', async () => {
  const page = await openForm('sickness', 'own')
  await page.getByLabel('Hasta').fill('2026-03-05')
  await page.getByLabel('Tipo de baja').focus()
  await expect.poll(() => page.getByLabel('Desde').inputValue()).toBe('2026-03-05')
  expect((await written(page)).saves).toBe('save')
})

test('a question is closed by an answer, not by a look at its field', async () => {
  const page = await openForm('question_and_answer', 'other')
  const field = page.getByRole('textbox', { name: 'Respuesta' })
  await field.focus()
  await field.blur()
  expect((await written(page)).saves).toBe('')
  await field.fill('En junio')
  await field.blur()
  await expect.poll(() => written(page)).toMatchObject({ saves: 'close', data: { answer: 'En junio' } })
})

test('what belongs to somebody else can only be read', async () => {
  const page = await openForm('overtime', 'other')
  await page.getByLabel('Notas').waitFor()
  expect(await page.locator('ion-input input:enabled').count()).toBe(0)
})
