/*
 * Checks which rows the personal data gets, and in which order, by comparing one text per row for
 * different companies, employees and views.
 */
import { expect, test } from 'vitest'
import type { Company, Employee } from '@/core/types'
import { personalRows } from './personalRows'

const employee: Employee = {
  _id: 'e1',
  firstName: 'Ana',
  lastName: 'Ruiz',
  nationalId: '12345678Z',
  socialSecurityNumber: '281234567840',
}
/**
 * Each row shrinks to the first it has of title, strongDesc and data, and `t` merely strips the
 * prefix, so the expected lists read as bare keys and values.
 */
const lines = (company: Partial<Company>, own: Partial<Employee> = {}, isNewer = false) =>
  personalRows(
    { ...employee, ...own },
    { _id: 'c1', parametrization: {}, ...company },
    { isNewer, t: (key) => key.replace('my-profile.', ''), edit() {}, showAdditionalData() {} },
  ).map(({ title, strongDesc, data }) => title ?? strongDesc ?? data)

// The first case names no country, which counts as Spain: 281234567840 is then written
// 28/12345678/40, while a French company shows it unchanged.
test.each<[string, Parameters<typeof lines>, string[]]>([
  ['in Spain', [{}], ['dni: 12345678Z', 'insurance-number: 28/12345678/40']],
  ['elsewhere', [{ country: 'FR' }], ['national-id: 12345678Z', 'insurance-number: 281234567840']],
  [
    'without a number',
    [{}, { socialSecurityNumber: '' }],
    ['dni: 12345678Z', 'insurance-number: unspecified'],
  ],
  [
    'without an account, in the newer view',
    [{}, {}, true],
    ['dni: 12345678Z', 'iban: unspecified', 'insurance-number: 28/12345678/40'],
  ],
  ['with what is hidden', [{ parametrization: { hide_national_id: true, hide_ssn: true } }], []],
])('%s', (_, company, numbers) => {
  expect(lines(...company)).toEqual(['personal-data', 'Ana Ruiz', ...numbers, 'other-personal-data'])
})
