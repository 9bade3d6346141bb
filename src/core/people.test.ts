import { beforeEach, expect, test } from 'vitest'
import { appStore } from './appStore'
import {
  getFullNameFromEmail,
  getFullNameFromEmployee,
  getFullNameFromId,
  getFullNameFromIdByList,
  isItMe,
  listFirstNames,
  listNames,
} from './people'
import { rootScope } from './rootScope'
import type { Employee } from './types'

const ana: Employee = {
  _id: '1',
  email: 'ana@x.example',
  firstName: 'Ana',
  lastName: 'Ruiz',
  lastName2: 'Gil',
}
const bo: Employee = { _id: '2', firstName: 'bo', lastName: 'berg' }

beforeEach(() => {
  rootScope.all_people = [ana, bo]
})

test.each([
  ['1', false, undefined, 'Ana Ruiz Gil'],
  ['1', false, 10, 'Ana Rui...'],
  ['1', false, 20, 'Ana Ruiz Gil'],
  ['1', true, 10, 'Ana Ruiz'],
  ['2', false, undefined, 'bo berg'],
  ['3', false, undefined, undefined],
])('full name of %s (short: %s, at most %s)', (id, short, maxLength, name) => {
  expect(getFullNameFromId(id, short, maxLength)).toBe(name)
})

test('a missing part of a name leaves no trace', () => {
  expect(getFullNameFromEmployee({ lastName: 'Ruiz' })).toBe('Ruiz')
  expect(getFullNameFromEmail('ana@x.example')).toBe('Ana Ruiz Gil')
  expect(getFullNameFromEmail(undefined)).toBeUndefined()
})

test('lists of names are capitalised and skip who is not there', () => {
  expect(listNames(['2', '1', '3'])).toBe('Bo Berg, Ana Ruiz Gil')
  expect(listFirstNames(['2', '1', '3'])).toBe('Bo, Ana')
  expect(listNames(['3'])).toBeUndefined()
  expect(listFirstNames(undefined)).toBeUndefined()
})

test('a list that is filled anew, or has a record replaced, gives the new people', () => {
  const list = appStore.state.all_people_unique
  appStore.actions.setAllPeopleUnique([ana, bo])
  expect(getFullNameFromIdByList(list, '2')).toBe('bo berg')
  appStore.actions.setAllPeopleUnique([bo, ana])
  expect(getFullNameFromIdByList(list, '2')).toBe('bo berg')
  list[1] = { ...ana, firstName: 'Anna' }
  expect(getFullNameFromIdByList(list, '1', true)).toBe('Anna Ruiz')
})

test.each([
  // asked, id in the active company, ids in all companies, answer
  ['e1', 'e1', undefined, true],
  ['e2', 'e1', ['e1', 'e2'], true],
  // Without a record in the active company.
  ['e2', undefined, ['e2'], true],
  ['x', 'e1', ['e1', 'e2'], false],
  [undefined, undefined, undefined, false],
  [null, 'e1', ['e1'], false],
  [[null, 'x'], undefined, [], false],
  [['x', 'e2'], 'e1', ['e1', 'e2'], true],
  [['e1'], 'e1', [], true],
])('is %j me, being %s here and %j everywhere: %s', (asked, employeeId, all_employees_id, me) => {
  rootScope.employee = employeeId ? { _id: employeeId } : undefined
  rootScope.whoAmI = all_employees_id && { all_employees_id }
  expect(isItMe(asked as string[])).toBe(me)
})
