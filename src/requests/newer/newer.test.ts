import { expect, test } from 'vitest'
import type { Request, RequestData } from '@/core/types'
import { completeDays } from '../rules/daysOrHours'
import { cancellationQuestion } from './cancellationQuestion'
import { isIncomplete, isTooEarlyForPictures } from './creationRules'
import { decisionsOf, isStoredByFields, rulesOfSharedForm } from './decisions'

const owner = { isOwner: true, isApprover: false, hasAutoApprove: false }
const boss = { isOwner: false, isApprover: true, hasAutoApprove: false }
const mate = { isOwner: false, isApprover: false, hasAutoApprove: false }
const workedOut = { extra_hours_detail: { day_hours: 2 } }

test.each<[string, Partial<Request>, typeof owner, string[]]>([
  ['overtime', { status: 'pending' }, boss, ['reject', 'close']],
  ['overtime', { status: 'pending' }, owner, ['cancel']],
  ['custom_vek', { status: 'pending' }, owner, ['cancel', 'save']],
  ['remoting', { status: 'done' }, owner, ['cancel_approved']],
  ['remoting', { status: 'done' }, boss, []],
  ['remoting', { status: 'cancel_pending' }, boss, ['reject_cancellation', 'accept_cancellation']],
  ['overtime', { status: 'done', ...workedOut }, owner, []],
  ['overtime', { status: 'done', ...workedOut, data: { startTime: new Date() } }, owner, ['cancel_approved']],
  ['absence', { status: 'rejected' }, boss, ['reopen']],
  ['absence', { status: 'done' }, mate, []],
  ['absence', { status: 'done' }, { ...owner, hasAutoApprove: true }, ['reopen']],
  ['suggestion', { status: 'pending' }, boss, []],
])('%s %o seen by %o offers %s', (type, request, viewer, actions) => {
  expect(decisionsOf({ type, ...request }, viewer).map(({ action }) => action)).toEqual(actions)
})

test('whoever is to approve a cancellation is told that it is one', () => {
  const question = (type: string, status: string) =>
    cancellationQuestion({ type }, decisionsOf({ type, status }, boss))
  expect(question('remoting', 'cancel_pending')).toMatch(/remoting-cancellation/)
  expect(question('overtime', 'cancel_pending')).toMatch(/overtime-cancellation/)
  expect(question('remoting', 'pending')).toBeUndefined()
})

test.each<[Partial<Request>, typeof owner, string[]]>([
  [{ type: 'remoting', status: 'pending' }, owner, ['cancel', 'save']],
  [{ type: 'remoting', status: 'done' }, { ...owner, hasAutoApprove: true }, ['cancel_approved', 'reopen']],
  [{ type: 'expense', subtype: 'mileage', status: 'pending' }, owner, ['cancel', 'save']],
  [{ type: 'expense', subtype: 'mileage', status: 'rejected' }, boss, ['reopen']],
  [{ type: 'expense', subtype: 'ticket', status: 'rejected' }, boss, []],
])('in the shared form %o offers %o: %s', (request, viewer, actions) => {
  const offered = decisionsOf(request as Request, viewer, rulesOfSharedForm)
  expect(offered.map(({ action }) => action)).toEqual(actions)
})

// A look at another way of counting, or a shift that is still being thought over, must not be stored by going back.
test.each([
  ['remoting', undefined, true],
  ['remoting', rulesOfSharedForm, false],
  ['custom_vek', undefined, false],
  ['shift_confirmation', undefined, false],
  ['change_manager', undefined, false],
])('the way back stores %s (rules %o): %s', (type, rules, expected) => {
  expect(isStoredByFields({ type }, rules)).toBe(expected)
})

const day = (date: number) => new Date(2026, 2, date)
const wedding = { absence_type: 'wedding' }
const ticket = { amount: 121, expense_type: 'meal', currency: 'EUR', startDate: day(1) }
const filled = { ...ticket, tax_lines: [{ tax_rate: 21, tax_base: 100, tax_amount: 21 }] }

test.each<[string, RequestData, boolean, Partial<Request>?]>([
  ['expense', filled, false],
  ['expense', { ...ticket, tax_lines: [{ tax_rate: 21 }] }, true],
  ['expense', { ...filled, amount: Number.NaN }, true],
  ['absence', { ...wedding, startDate: day(1), endDate: day(1) }, false],
  ['absence', { startDate: day(1), endDate: day(1) }, true],
  ['absence', { ...wedding, startDate: day(1), startTime: day(1), endDate: day(1) }, true],
  ['absence', { ...wedding, startDate: day(2), endDate: day(1) }, true],
  ['absence', { ...wedding, startDate: day(2), startTime: day(2), endTime: day(1) }, true],
  ['remoting', { startDate: day(2), endDate: day(1) }, true, { remotingType: 'days' }],
  // What the form remembers of the other way of counting does not count.
  [
    'remoting',
    { startDate: day(1), endDate: day(2), startTime: day(2), endTime: day(2) },
    false,
    { remotingType: 'days' },
  ],
  ['remoting', { startDate: day(1), endDate: day(2) }, true, { remotingType: 'hours' }],
  ['mileage', { startDate: day(1), mileage: -5 }, true],
  ['allowance', { startDate: day(1), num_days: -1, location: {} }, true],
  ['custom_vek', { startDate: day(2), endDate: day(1) }, true],
  // The same day, once changed and once as the blank had it.
  ['custom_vek', { startDate: new Date('2026-03-02T00:00:00Z'), endDate: day(2) }, false],
  ['custom_vek', { startDate: day(2), startTime: day(2), endTime: day(2) }, true],
  ['change_manager', {}, true, { employees_id: 'me', manager_email: 'a@b.x' }],
  ['change_manager', {}, false, { employees_id: 'me', manager_email: 'a+b@c.d.company' }],
  ['suggestion', {}, false],
])('%s with %o is incomplete: %s', (kind, data, expected, more) => {
  expect(isIncomplete(kind, { type: kind, data, ...more })).toBe(expected)
})

test('where the company reports expenses, a ticket names its invoice', () => {
  const request = { type: 'expense', data: filled }
  expect(isIncomplete('expense', request, { expense_report: true })).toBe(true)
  expect(isTooEarlyForPictures('expense', request)).toBe(false)
})

test('a sick note can be attached without a type where the company asks for none', () => {
  const request = { type: 'sickness', data: { startDate: day(1), endDate: day(2) } }
  expect(isTooEarlyForPictures('sickness', request)).toBe(true)
  expect(isTooEarlyForPictures('sickness', request, { disable_sickness_type: true })).toBe(false)
})

test.each([
  [{ endDate: day(3) }, [3, 3]],
  [{ startDate: day(5), endDate: day(3) }, [5, 5]],
])('a sick leave of %o lasts %o', (data: RequestData, [from, to]) => {
  completeDays(data)
  expect(data).toEqual({ startDate: day(from), endDate: day(to) })
})
