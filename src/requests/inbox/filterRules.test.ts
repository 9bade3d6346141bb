import { describe, expect, test } from 'vitest'
import { appStore } from '@/core/appStore'
import { defaultFilterOf } from '@/requests/inbox/defaultFilter'
import { rootScope } from '@/core/rootScope'
import type { InboxFilter, Request } from '@/core/types'
import { validationGroups } from './bulkRules'
import { isFilterActive, passesFilter, pickedKinds, toggleKind } from './filterRules'

appStore.actions.setMasterTables({
  process_definitions: [{ name: 'vacation', end_states: ['rejected', 'taken'], action_labels: [] }],
} as never)

const byDefault = defaultFilterOf(undefined)
const filterWith = (part: Partial<InboxFilter>): InboxFilter => ({ ...byDefault, ...part })
const hiding = (...kinds: string[]) =>
  filterWith({ type: { ...byDefault.type, ...Object.fromEntries(kinds.map((kind) => [kind, false])) } })
const withoutStatus = (status: string) => filterWith({ status: { ...byDefault.status, [status]: false } })

const mileage = { type: 'expense', subtype: 'mileage', status: 'pending' }
const vacation = (status: string) => ({ type: 'vacation', status })

describe('the inbox shows', () => {
  test.each<[boolean, string, Partial<Request>, InboxFilter]>([
    [false, 'nothing cancelled at first', vacation('canceled'), byDefault],
    [false, 'no end state of its own process among the finished', vacation('taken'), withoutStatus('done')],
    [true, 'what its process has not ended', vacation('on-hold'), withoutStatus('done')],
    [true, 'a kind without process as pending', { type: 'form', status: 'rejected' }, withoutStatus('done')],
    [true, 'mileage without expenses', mileage, hiding('expense')],
    [false, 'no mileage when that is hidden', mileage, hiding('mileage')],
    [
      false,
      'no planned shifts among vacations',
      { type: 'shift_confirmation' },
      hiding('shift_confirmation'),
    ],
    [true, 'kinds that cannot be hidden', { type: 'clocking', status: 'done' }, hiding('clocking')],
  ])('%s: %s', (shows, _case, request, filter) => {
    expect(passesFilter(request as Request, filter, 'mine')).toBe(shows)
  })

  test('other people’s requests by all the people asked for, and one’s own whoever is asked for', () => {
    const people = { owner_employees_id: ['ana'], related_employees_id: ['luis', 'marta'] }
    const shows = (owner: string | string[], approver: string, mode: 'mine' | 'theirs' = 'theirs') =>
      passesFilter(
        { ...vacation('pending'), employees_id: owner, related_employees_id: [approver] },
        filterWith({ people }),
        mode,
      )
    expect(shows('ana', 'marta')).toBe(true)
    expect(shows(['ana'], 'luis')).toBe(true)
    expect(shows(['ana', 'hugo'], 'luis')).toBe(false)
    expect(shows('ana', 'hugo')).toBe(false)
    expect(shows('hugo', 'hugo', 'mine')).toBe(true)
  })
})

test('kinds are picked out one by one, and without any all show', () => {
  const kinds = ['absence', 'vacation', 'shift_swap']
  const one = toggleKind(byDefault.type, kinds, 'absence')
  expect([...pickedKinds(one, kinds)]).toEqual(['absence'])
  expect(one).toMatchObject({ absence: true, vacation: false, shift_swap: false, sickness: false })
  const two = toggleKind(one, kinds, 'vacation')
  expect([...pickedKinds(two, kinds)]).toEqual(['absence', 'vacation'])
  const none = toggleKind(toggleKind(two, kinds, 'vacation'), kinds, 'absence')
  expect(pickedKinds(none, kinds).size).toBe(0)
  // A kind that came with the requests is no filter by itself.
  expect(isFilterActive(filterWith({ type: none }), byDefault)).toBe(false)
  expect(isFilterActive(filterWith({ type: one }), byDefault)).toBe(true)
})

test('only what waits is validated, by kind, as its own company has it', () => {
  const requests = [
    { _id: '1', ...mileage },
    { _id: '2', ...vacation('done') },
    { _id: '3', type: 'time_sheet', status: 'pending' },
    { _id: '4', type: 'custom_vek', status: 'pending' },
    { _id: '5', type: 'absence', status: 'pending' },
    { _id: '6', ...mileage },
    { _id: '7', ...mileage, is_own: true },
  ]
  const groups = (companies_id: string) =>
    [...validationGroups(requests.map((request) => ({ ...request, companies_id })))].map(([key, list]) => [
      key,
      list.map(({ _id }) => _id).join(),
    ])
  const here = { _id: 'here', parametrization: { show_custom_vek: true } }
  rootScope.company = here
  appStore.actions.setAllCompanies([here, { _id: 'there', parametrization: {} }])
  expect(groups('there')).toEqual([
    ['expense_mileage', '1,6'],
    ['time_sheet', '3'],
  ])
  expect(groups('here')).toContainEqual(['custom_vek', '4'])
})
