import { expect, test } from 'vitest'
import type { Presence } from './ClockingRequest'
import { byDay, dayKey } from './dayIndex'
import { formattedHours, otherDays } from './dayTexts'
import { carriedOver, toClockingWeekEvents } from './toClockingWeekEvents'
import { daysOf, weekOf } from '@/core/weeks'

const at = (day: number, hours = 0) => new Date(2024, 2, day, hours)
const clocking = (startDate: Date, stopDate?: Date, more: Partial<Presence> = {}): Presence => ({
  type: 'clocking',
  request_id: 'a',
  startDate,
  stopDate,
  ...more,
})

test('a week goes from Monday to Sunday, over the end of a year and a change of the clocks', () => {
  const keys = (date: Date) => daysOf(weekOf(date)).map(dayKey)
  expect(keys(new Date(2025, 0, 1)).slice(1, 4)).toEqual(['20241231', '20250101', '20250102'])
  // On this Sunday the clocks go forward.
  expect(keys(at(31))).toEqual(keys(at(25)))
  expect(new Set(keys(at(31))).size).toBe(7)
})

test('a night is listed on both its days, each naming the other', () => {
  const { events, open } = toClockingWeekEvents([clocking(at(4, 22), at(5, 6))])
  expect(open).toBeUndefined()
  expect([...byDay(events, ({ startTime }) => startTime).keys()]).toEqual(['20240304', '20240305'])
  expect(events.map(otherDays)).toEqual(
    Array.from({ length: 2 }, () => ({ starts: 'Monday 04 Mar', ends: 'Tuesday 05 Mar' })),
  )
})

test('an open clocking ends now, and only its later days say when it began', () => {
  const { events, open } = toClockingWeekEvents([clocking(at(4, 22))], at(6, 10))
  expect(open?.request_id).toBe('a')
  expect(events.map(({ isOpen }) => isOpen)).toEqual([false, false, true])
  expect(events.map(otherDays)).toEqual([{}, { starts: 'Monday 04 Mar' }, { starts: 'Monday 04 Mar' }])
})

test('a week also holds the night before its Monday, once', () => {
  const nights = [
    clocking(at(9, 22), at(10, 6), { request_id: 'over' }),
    clocking(at(10, 22), at(11, 6), { request_id: 'until Monday' }),
    clocking(at(10, 22), undefined, { request_id: 'open' }),
    clocking(at(10, 22), undefined, { request_id: 'known' }),
    clocking(at(11, 22), undefined, { request_id: 'of this week' }),
  ]
  const ids = carriedOver(weekOf(at(11)), nights, [nights[3]]).map(({ request_id }) => request_id)
  expect(ids).toEqual(['until Monday', 'open'])
})

test.each([
  ['a canceled clocking', { status: 'canceled' }, 1],
  ['an unfinished report of hours', { type: 'time_report' }, 0],
])('nobody can clock out of %s', (_, more, listed) => {
  const { events, open } = toClockingWeekEvents([clocking(at(4, 9), undefined, more)], at(4, 10))
  expect([open, events.length]).toEqual([undefined, listed])
})

test.each([
  [7.5, '7h 30m'],
  [undefined, '0h 0m'],
  [-0.25, '-0h 15m'],
  [30 / 3600, '0h 1m'],
])('%s hours are written %s', (hours, text) => {
  expect(formattedHours(hours)).toBe(text)
})
