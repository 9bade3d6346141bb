import { expect, test } from 'vitest'
import type { CodeRow, Company, Employee, FileType } from '@/core/types'
import { groupFileTypes, visibleAbsenceTypes, withoutOwnSections } from './masterTables'
import { peopleByEmail, visibleAbsences } from './people'

const person = (_id: string, more: Partial<Employee> = {}): Employee => ({ _id, email: `${_id}@x`, ...more })
const ids = (people: Employee[]) => people.map(({ _id }) => _id)

test('of several records of one person, those who have left a company do not appear', () => {
  const left = { ceaseDate: new Date() }
  const people = [
    person('ana'),
    person('leo', { email: 'leo@x', ...left }),
    person('eva', left), // Known in one company only, so she stays in the list.
    person('no address', { email: undefined }),
  ]
  const others = [
    person('ana2', { email: 'ana@x', ...left }),
    person('leo2', { email: 'leo@x', ...left }),
    person('leo3', { email: 'leo@x' }),
    person('kim'),
    person('kim2', { email: 'kim@x' }),
    person('nor here', { email: undefined }),
    person('nor there', { email: undefined }),
  ]
  expect(ids(peopleByEmail(people, others))).toEqual([
    'ana',
    'leo3',
    'eva',
    'no address',
    'kim',
    'nor here',
    'nor there',
  ])
})

test('absences show to their owner, to those they name, and to the company user', () => {
  const people = [
    person('me', { absences: [{ _id: 'own' }] }),
    person('ana', {
      absences: [
        { _id: 'approved by me', related_employees_id: 'me', escalated_employees_id: ['me'] },
        { _id: 'told to me', involved_employees_id: ['x', 'me'] },
        { _id: 'none of my business', related_employees_id: ['x'] },
      ],
    }),
  ]
  const isItMe = (who: string | string[] | undefined) => [who].flat().includes('me')
  const seen = visibleAbsences(people, { isItMe, role: 'employee' })
  expect(seen.map(({ _id }) => _id)).toEqual(['own', 'approved by me', 'told to me'])
  expect(seen[1]).toMatchObject({ employee_id: 'ana', related_employees_id: ['me'] })
  expect(visibleAbsences(people, { isItMe: () => false, role: 'company' })).toHaveLength(4)
})

const types = (...codes: string[]): CodeRow[] => codes.map((code) => ({ code, name: code }))

test.each([
  ['hidden by the company', { absences: { a_hidden: 1, b_hidden: 'true' } }, {}, ['b', 'c']],
  [
    'the own map does not count unless the company allows it',
    { absences: {} },
    { a_hidden: true },
    ['a', 'b', 'c'],
  ],
  [
    'where it counts, it decides alone',
    { absences: { b_hidden: true }, show_custom_absence_types: true },
    { a_hidden: true },
    ['b', 'c'],
  ],
])('absence types: %s', (_, parametrization, absences_customization, expected) => {
  const company = { _id: 'c', parametrization } as Company
  const shown = visibleAbsenceTypes(types('a', 'b', 'c'), person('me', { absences_customization }), company)
  expect(shown.map(({ code }) => code)).toEqual(expected)
})

test('documents with a section of their own leave the personal ones', () => {
  const fileTypes: FileType[] = [
    { group: 'mobile_employee', type: 'id_card' },
    { group: 'mobile_employee', type: 'course' },
    { group: 'mobile_employee', type: 'contract' },
    { group: 'employee_training', type: 'course' },
    { group: 'employee_contract', type: 'contract' },
    { group: 'unknown', type: 'x' },
  ]
  const lists = groupFileTypes(fileTypes)
  const company = { _id: 'c', parametrization: { show_training_docs: true } } as Company
  expect(withoutOwnSections(lists, company).map(({ type }) => type)).toEqual(['id_card', 'contract'])
})
