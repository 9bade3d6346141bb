import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import type { Company, Request, WhoAmI } from '@/core/types'
import { canApproveByPolicy, shouldShowApprovalInfo } from './approvalPolicy'
import { keepChosenSpan } from './daysOrHours'
import { newRequestTemplate } from './newRequestTemplate'

describe('blank requests', () => {
  beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 2, 5, 0, 30) }))
  afterEach(() => vi.useRealTimers())

  test('no two blanks share an object', () => {
    const one = newRequestTemplate.expense!({ _id: 'me' })
    const other = newRequestTemplate.expenses!({ _id: 'me' })
    expect(one).toEqual(other)
    one.data!.tax_lines!.push({})
    expect(other.data!.tax_lines).toHaveLength(1)
  })

  test('the day is that of the phone, also while it is another one in Greenwich', () => {
    const { startDate } = newRequestTemplate.absence!({ _id: 'me' }).data!
    expect(startDate).toEqual(new Date(2026, 2, 5))
  })
})

test.each([
  ['days', ['startDate', 'endDate']],
  ['hours', ['startDate', 'startTime', 'endTime']],
] as const)('remote work by %s sends nothing of the other way', (remotingType, fields) => {
  const now = new Date()
  const data = { startDate: now, endDate: now, startTime: now, endTime: now }
  const request: Request = { type: 'remoting', remotingType, data }
  keepChosenSpan(request)
  expect(Object.keys(data)).toEqual(fields)
  expect(request.remotingType).toBe(remotingType)
})

/** Employee under boss, who is under chief. */
const company = (show_approval_policy = true) =>
  ({
    _id: 'c',
    parametrization: { show_approval_policy },
    teams: [
      { _id: 't1', last_related_employees_id: ['boss'], last_involved_employees_id: ['employee'] },
      { _id: 't2', last_related_employees_id: ['chief'], last_involved_employees_id: ['boss'] },
    ],
  }) as Company
const user = (id: string, role = 'employee') =>
  ({ email: `${id}@x`, all_employees_id: [id], companiesAuthz: [{ _id: 'c', role }] }) as WhoAmI
const pending = (more: Partial<Request> = {}): Request => ({
  type: 'vacation',
  status: 'pending',
  employees_id: 'employee',
  current_policy: { flow_id: 'hierarchical' },
  ...more,
})

test.each([
  ['the direct boss begins', pending(), user('boss'), true],
  ['nobody jumps the first level', pending(), user('chief'), false],
  ['the next level follows', pending({ approval_map: { done: { 1: {} } } }), user('chief'), true],
  ['a level approves once', pending({ approval_map: { done: { 1: {} } } }), user('boss'), false],
  [
    'without an order any boss may go on',
    pending({ current_policy: {}, approval_map: { done: { 1: {} } } }),
    user('chief'),
    true,
  ],
  ['nobody votes twice', pending({ vote_chain: ['boss@x'] }), user('boss'), false],
  ['save an administrator', pending({ vote_chain: ['a@x'] }), user('a', 'admin'), true],
  ['the company needs the policy to say so', pending(), user('hr', 'company'), false],
  ['which it can', pending({ current_policy: { admin_rules: true } }), user('hr', 'company'), true],
])('%s', (_name, request, whoAmI, may) => {
  expect(canApproveByPolicy(request, company(), whoAmI)).toBe(may)
  expect(canApproveByPolicy(request, company(false), whoAmI)).toBe(true)
})

test.each([
  [pending({ vote_chain: ['boss@x'] }), true],
  [pending({ vote_chain: [] }), false],
  [pending({ type: 'expense', subtype: 'ticket', vote_chain: ['boss@x'] }), true],
  [pending({ type: 'sickness', vote_chain: ['boss@x'] }), false],
  [pending({ status: 'done', vote_chain: ['boss@x'] }), false],
])('a further approval is announced for %o: %s', (request, isAnnounced) => {
  expect(shouldShowApprovalInfo(request, company())).toBe(isAnnounced)
})
