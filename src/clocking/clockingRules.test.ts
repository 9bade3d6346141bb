import { expect, test } from 'vitest'
import { rootScope } from '@/core/rootScope'
import type { Company } from '@/core/types'
import type { ClockingData, ClockingRequest, ClockingWeekEvent } from './ClockingRequest'
import {
  exceedsEffectiveTimeLimit,
  keepStopAfterStart,
  requireEffectiveClocking,
  requireProjectIfNeeded,
} from './clockingRules'
import type { ClockingSettings } from './clockingSettings'
import { isDayCapped, shouldBeNotModified } from './editLock'
import { isClockingSlotFree } from './overlap'
import { faultOfClocking } from './validateClocking'

const at = (time: string, day = 5) => new Date(`2024-03-0${day}T${time.length > 5 ? time : `${time}:00`}`)
const clocking = (data: ClockingData, more: Partial<ClockingRequest> = {}): ClockingRequest => ({
  type: 'clocking',
  subtype: 'manual',
  data,
  ...more,
})
const listed = (from: string, to: string, more = {}) =>
  ({ type: 'clocking', startTime: at(from), endTime: at(to), ...more }) as ClockingWeekEvent

test.each([
  ['touching ends', '17:00', '18:00', {}, true],
  ['a shared minute', '16:59', '18:00', {}, false],
  ['the same hours', '09:00', '17:00', {}, false],
  ['one that lies within', '10:00', '11:00', {}, false],
  ['less than a minute', '17:00:00', '18:00', {}, true],
  ['the clocking itself', '09:00', '17:00', { request_id: 'a' }, true],
  ['a time report', '09:00', '17:00', { type: 'time_report' }, true],
  ['a canceled one', '09:00', '17:00', { status: 'canceled' }, true],
])('a clocking from 9 to 17 and %s', (_, from, to, more, free) => {
  const data = { startDate: at('09:00:30'), stopDate: at('17:00:30') }
  expect(isClockingSlotFree({ _id: 'a', data }, [listed(from, to, more)])).toBe(free)
})

test.each([
  ['00:00', false],
  ['08:00', false],
  ['08:01', true],
  ['09:00', true],
])('an effective time of %s against 8 hours', (time, exceeds) => {
  const request = clocking({ effective_time_clocking_hours_date: at(time) })
  expect(exceedsEffectiveTimeLimit(request, { limit_effective_time_hours: 8 })).toBe(exceeds)
})

const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3600_000)
const owner = [true, false, false] as const
const leader = [false, true, false] as const
const admin = [true, false, true] as const
const stranger = [false, false, false] as const

test.each([
  [{ modify_blocking_days: 2 }, 49, owner, true],
  [{ modify_blocking_days: 2 }, 47, owner, false],
  [{ modify_blocking_days: 2 }, 49, leader, true],
  [{ modify_blocking_days: 2, modify_blocking_days_team_leader: 3 }, 49, leader, false],
  [{ modify_blocking_days: 2, modify_blocking_days_admin: 30 }, 49, admin, false],
  [{ modify_blocking_days: '' }, 1, owner, true],
  [{ modify_blocking_days: '0' }, 1, owner, true],
  [{ modify_blocking_days: null }, 9999, owner, false],
  [{}, 1, stranger, true],
])('with %j a clocking of %i hours ago', (parametrization, hours, [mine, leads, administers], locked) => {
  const company: Company = { _id: 'c', parametrization }
  const request = clocking({ startDate: hoursAgo(hours) })
  expect(shouldBeNotModified(request, company, mine, leads, administers)).toBe(locked)
})

test.each([
  [3, 47, false],
  [3, 73, true],
  [0, 0, true],
  ['', 999, false],
  [null, 999, false],
])('with %j days no clocking can be added %i hours ago: %s', (modify_blocking_days, hours, capped) => {
  expect(isDayCapped(hoursAgo(hours), { modify_blocking_days })).toBe(capped)
})

test('the faults of a clocking are told in their order', () => {
  const tomorrow = new Date(Date.now() + 24 * 3600_000)
  const faultWith = (data: ClockingData, settings: ClockingSettings = {}, events: ClockingWeekEvent[] = []) =>
    faultOfClocking(clocking(data, { status: 'pending' }), { mode: 'mine', isMine: true, settings, events })
  const future = { startDate: at('09:00'), stopDate: tomorrow }

  expect(faultWith(future, { show_effective_time_clocking_hours: true })).toBe('required_effective')
  expect(faultWith(future, {}, [listed('10:00', '11:00')])).toBe('clocking_same_time')
  expect(faultWith(future)).toBe('future_clocking')
  expect(faultWith({ startDate: at('09:00'), stopDate: at('08:00') })).toBe('incorrect_dates')
  expect(faultWith({ startDate: at('08:00'), stopDate: at('09:00') })).toBeUndefined()
})

test.each([
  [[], false],
  [[{ accountProject: 'P1', description: '' }], true],
])('with the projects %j one is asked for: %s', (projects, isNeeded) => {
  Object.assign(rootScope, { employee: { _id: 'me' }, company: { _id: 'c', parametrization: {}, projects } })
  expect(requireProjectIfNeeded(clocking({}), { project_required: true })).toBe(isNeeded)
})

test('work that is not effective asks for no effective hours', () => {
  const settings = { show_effective_time_clocking_hours: true }
  expect(requireEffectiveClocking(clocking({}), settings)).toBe(true)
  expect(requireEffectiveClocking(clocking({ non_effective_time_clocking: true }), settings)).toBe(false)
})

test('the end of a typed clocking follows a later start, and never stands before it', () => {
  const request = clocking({ startDate: at('10:00'), stopDate: at('09:00') })
  keepStopAfterStart(request, 'stop')
  expect(request.data.stopDate).toEqual(at('10:00'))
  const open = clocking({ startDate: at('10:00') })
  keepStopAfterStart(open, 'stop')
  expect(open.data.stopDate).toBeUndefined()
  keepStopAfterStart(open, 'start')
  expect(open.data.stopDate).toEqual(at('10:00'))
})
