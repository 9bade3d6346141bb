import { expect, test } from 'vitest'
import type { WhoAmI } from '@/core/types'
import { checksumOf, dueTerms } from './dueTerms'

const own = { title: 'Protección de datos', body: '<p>Términos</p>' }
const checksum = '9c98e4b977f051675d5dca5bd3e0e569'
const message = { _id: 'm1', version: 3, title: 'Nuevas', body: '<p>B</p>' }

test('the checksum is the one that the backend has kept since the first version', () => {
  expect(checksumOf(own)).toBe(checksum)
})

test.each<[string, WhoAmI, object | undefined]>([
  ['nothing to ask', { no_update_gdpr: true, gdpr_message: message }, undefined],
  ['never asked before', {}, { ...own, areNew: false }],
  ['asked before, nothing accepted', { gdpr: [] }, { ...own, areNew: true }],
  ['accepted here', { gdpr: [{ companies_id: 'here', checksum }] }, undefined],
  ['accepted in another company', { gdpr: [{ companies_id: 'there', checksum }] }, { areNew: true }],
  ['accepted other texts', { gdpr: [{ companies_id: 'here', checksum: 'old' }] }, { areNew: true }],
  [
    'the backend has terms of its own, whatever was accepted',
    { gdpr: [{ companies_id: 'here', checksum }], gdpr_message: message },
    { title: 'Nuevas', body: '<p>B</p>', message, areNew: true },
  ],
])('%s', (_, whoAmI, expected) => {
  const due = dueTerms(whoAmI, 'here', own)
  if (expected) expect(due).toMatchObject(expected)
  else expect(due).toBeUndefined()
})
