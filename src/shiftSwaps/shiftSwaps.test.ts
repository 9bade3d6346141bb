import { expect, test } from 'vitest'
import type { Request } from '@/core/types'
import { daysIn, groupShifts } from './shiftDays'
import {
  chooseReceiver,
  chooseShift,
  chooseShiftInReturn,
  isComplete,
  newSwap,
  type ShiftCandidate,
  type SwapType,
} from './swapRecord'
import { decisionOf, showPendingPartnerApproval } from './swapStanding'
import { summaryOf } from './swapSummary'

const at = (hour: number) => new Date(2025, 1, 3, hour)
const shift = (_id: string, employees_id?: string, hour = 8): ShiftCandidate => ({
  _id,
  type: 'shift',
  date: at(hour),
  start: at(hour),
  end: at(hour + 8),
  employees_id,
})
const me = { _id: 'me', companies_id: 'firm' }
const mine = { employees_id: 'me' }
const ana = { employees_id: 'ana' }
const firm = { companies_id: 'firm' }

function swapOf(type: SwapType, first = shift('1', 'me')) {
  const request = newSwap(type)
  chooseShift(request, first, me)
  return request
}

test.each([
  ['free_shift', shift('1', 'me'), ['me'], mine, firm, 'free'],
  ['request_shift', shift('1'), ['me'], firm, mine, 'assign'],
  ['pull_shift', shift('1', 'ana'), ['me', 'ana'], ana, mine, 'swap'],
] as const)('%s moves one shift', (type, first, people, from, to, kind) => {
  const request = swapOf(type, first)
  const item = { type: 'shift', _id: '1', date: first.start, end: first.end }
  expect(request.employees_id).toEqual(people)
  expect(request.swaps).toEqual([{ from, to, type: kind, shift: item }])
  expect(isComplete(request)).toBe(true)
})

test('an exchange has a leg for each, and another first shift gives up what was chosen to go with it', () => {
  const request = swapOf('swap_shift')
  expect(isComplete(request)).toBe(false)
  chooseShiftInReturn(request, { ...shift('2', 'ana'), type: 'sequence' })
  expect(request.employees_id).toEqual(['me', 'ana'])
  expect(request.swaps.map(({ from, to }) => [from, to])).toEqual([
    [mine, ana],
    [ana, mine],
  ])
  expect(request.swaps[1].sequence?._id).toBe('2')
  expect(isComplete(request)).toBe(true)
  chooseShift(request, shift('3', 'me'), me)
  expect(isComplete(request)).toBe(false)
  expect(request.employees_id).toEqual(['me'])
})

test('a shift that is handed over needs somebody who takes it', () => {
  const request = swapOf('push_shift')
  expect(isComplete(request)).toBe(false)
  chooseReceiver(request, 'ana')
  expect(isComplete(request)).toBe(true)
  expect(summaryOf(request).sides).toMatchObject([
    { employeeId: 'me', date: at(8), step: 1 },
    { employeeId: 'ana', step: 2 },
  ])
})

test('shifts come by day and hour, however the reply wraps them', () => {
  const days = {
    '20250204': { schedules: [shift('3')] },
    '20250203': { schedules: [shift('2', 'ana', 14), null, shift('1'), shift('4')] },
    '20250205': { schedules: [] },
  }
  for (const reply of [days, [{ days }], { alternatives: days }]) {
    const grouped = groupShifts(daysIn(reply))
    expect(grouped.map(({ day }) => day)).toEqual([new Date(2025, 1, 3), new Date(2025, 1, 4)])
    expect(grouped[0].hours.map(({ shifts }) => shifts.map(({ _id }) => _id))).toEqual([['1', '4'], ['2']])
  }
  expect(groupShifts(daysIn([]))).toEqual([])
})

const stored = (swap_type: string, accepted: string[], status = 'pending'): Request => ({
  type: 'shift_swap',
  swap_type,
  status,
  employees_id: ['me', 'ana'],
  employees: [{ _id: 'me' }, { _id: 'ana' }],
  accepted_by_employees: accepted.map((employees_id) => ({ employees_id })),
})

test.each([
  ['swap_shift', ['me'], { me: 'cancel', ana: 'accept', boss: undefined }],
  ['swap_shift', [], { me: 'accept', ana: 'accept', boss: undefined }],
  ['swap_shift', ['me', 'ana'], { me: 'cancel', ana: undefined, boss: 'approve' }],
  ['push_shift', [], { me: 'cancel', ana: undefined, boss: 'approve' }],
])('%s agreed by %o asks %o', (type, accepted, asked) => {
  for (const [person, decision] of Object.entries(asked)) {
    expect(decisionOf(stored(type, accepted), person)).toBe(decision)
    expect(decisionOf(stored(type, accepted, 'done'), person)).toBeUndefined()
  }
})

test('whoever has agreed to an exchange waits for the other', () => {
  const request = stored('swap_shift', ['me'])
  expect([showPendingPartnerApproval(request, 'me'), showPendingPartnerApproval(request, 'ana')]).toEqual([
    true,
    false,
  ])
})
