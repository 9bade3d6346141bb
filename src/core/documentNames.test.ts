import { expect, test } from 'vitest'
import { appStore } from './appStore'
import { documentName, documentTexts } from './documentNames'

appStore.actions.setCompanyFileTypes([{ group: 'company', type: 'policy', label: 'Política' }])

test.each([
  [{ type: 'policy' }, 'Política'],
  [{ type: 'policy', sufix: 'Viajes' }, 'Viajes - Política'],
  [{ type: 'policy', subject: 'Dietas', sufix: 'Viajes' }, 'Dietas - Política'],
  // One document of a type that was taken off the list must not cost the user the others.
  [{ type: 'gone', subject: 'Dietas' }, 'Dietas'],
  [{ type: 'gone' }, 'file.pdf'],
])('%j is called "%s"', (document, name) => {
  expect(documentName('companyFileTypes', { name: 'file.pdf', ...document })).toBe(name)
})

test.each([
  ['2026-03-01T12:00:00.000Z', '03'],
  ['soon', ''],
])('a payslip of %s is one of "%s"', (date, shown) => {
  const display = { name: () => 'Nómina de', dateFormat: () => 'MM' }
  const document = { type: 'payslip', name: 'n.pdf', hmac: 'h', date: date as unknown as Date }
  expect(documentTexts(document, undefined, { payslip: display }).date).toBe(shown)
})
