// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { computed, ref, toRaw } from 'vue'
import { appStore } from './appStore'
import { clone } from './dates'
import { rootScope } from './rootScope'
import { updateEmployee } from './session'

/**
 * Only lists and records may be taken out like this, being proxies; a single value such as `role`
 * would stay as it was when read.
 */
const { state, actions, getters } = appStore
// Taken once, as a view or a service does.
const { employee, all_people_unique: people } = state

test('whoever changes the user’s record changes it for both generations of screens', () => {
  const name = computed(() => getters.empFullName)
  updateEmployee({ _id: 'ana', firstName: 'Ana', lastName: 'Gil' })
  // The trailing space belongs to the missing second last name, whose place in the full name
  // stays.
  expect(name.value).toBe('Ana Gil ')

  actions.setEmployee({ ...employee, lastName: 'Ruiz' })
  expect(rootScope.employee).toMatchObject({ _id: 'ana', lastName: 'Ruiz' })
  expect(name.value).toBe('Ana Ruiz ')
  expect(clone(employee)).toEqual({ _id: 'ana', firstName: 'Ana', lastName: 'Ruiz' })

  // What the store gave out may come back as it is.
  actions.setEmployee(employee)
  expect(employee.lastName).toBe('Ruiz')

  // With no employee held, the proxy falls back to its empty record, which has no keys.
  updateEmployee(undefined)
  expect(getters.noEmployee).toBe(true)
})

test('a list taken once follows the session, raw and as a list', () => {
  const first = computed(() => people.find(({ lastName }) => lastName)?._id)
  expect(first.value).toBeUndefined()
  const ana = { _id: 'ana', lastName: 'Gil' }
  rootScope.all_people_unique = [ana, { _id: 'bo' }]
  expect(first.value).toBe('ana')
  // `length` is among the list's own keys but is not enumerable, so `Object.keys` gives the two
  // indexes alone.
  expect([...people, people.length, Array.isArray(people), Object.keys(people)]).toEqual([
    ana,
    { _id: 'bo' },
    2,
    true,
    ['0', '1'],
  ])
  // Identity counts here, not equality: what comes out must be the very object that was put in,
  // not a reactive wrapper of it.
  expect(toRaw(ref(people).value)[0]).toBe(ana)
  actions.setAllPeopleUnique(people)
  expect(people).toHaveLength(2)
})

test('a read mark set on the map itself is there for both', () => {
  // Without a map the first read finds nothing, and the write below has to create the map in
  // `rootScope` before it can set the mark.
  delete rootScope.read_documents_map
  const isRead = computed(() => Boolean(state.readDocsMap.payslip))
  expect(isRead.value).toBe(false)
  state.readDocsMap.payslip = { read_date: new Date(0) }
  expect(isRead.value).toBe(true)
  expect(rootScope.read_documents_map).toHaveProperty('payslip')
})
