import { expect, test } from 'vitest'
import { appStore } from './appStore'
import { documentName } from './documentNames'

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
