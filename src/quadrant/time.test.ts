import { afterEach, describe, expect, test, vi } from 'vitest'
import { in_every_zone } from './examples/zones'
import {
  addDays,
  calculate_clocked_breaks,
  clockingIsAfterTime,
  date_range_filter,
  diffInDaysBetween,
  do_fix_range,
  duration,
  find_temporal_descriptor,
  format_key,
  format_key_classic,
  is_frontier,
  merge_day_next_day,
  merge_tz,
  merge_tz_day_next_day,
  new_date_in_timezone,
  parse_key,
  sort_by_start_end_fn,
  undo_tz,
} from './time'
import type { DigestWindow, TimedItem } from './types'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

/** A local reading such as "2024-03-05 09:30". */
const at = (reading: string) => new Date(reading.replace(' ', 'T') + (reading.length > 10 ? '' : 'T00:00'))

const window: DigestWindow = {
  $gte: at('2024-03-04'),
  $lte: new Date(2024, 2, 10, 23, 59, 59, 999),
  frontier_gte: at('2024-03-03'),
  frontier_lte: new Date(2024, 2, 11, 23, 59, 59, 999),
  frontier_gte_key: '20240303',
  frontier_lte_key: '20240311',
}

in_every_zone(() => {
  test('names days by the local calendar', () => {
    expect(format_key(at('2024-03-05 23:59'))).toBe('20240305')
    expect(format_key_classic(at('2024-03-05 00:00'))).toBe('05/03/2024')
    expect(parse_key('20241301')).toEqual(at('2025-01-01'))
  })

  test('steps and counts calendar days across both clock changes', () => {
    for (const day of ['2024-03-30 08:15', '2024-10-26 08:15']) {
      const later = addDays(at(day), 2)
      expect([later.getHours(), later.getMinutes()]).toEqual([8, 15])
      expect(diffInDaysBetween(at(day), later)).toBe(2)
    }
  })

  test.each([
    ['2024-01-10', '08:15', 'Europe/Madrid', '2024-01-10T07:15Z'],
    ['2024-07-10', '08:15', 'Europe/Madrid', '2024-07-10T06:15Z'],
    ['2024-07-10', '08:15', undefined, '2024-07-10T08:15Z'],
    ['2024-07-10', '08:15', 'Nowhere/Land', '2024-07-10T08:15Z'],
    ['2024-07-10', '08:15', 'Asia/Kolkata', '2024-07-10T02:45Z'], // five and a half hours ahead
    // Spring: at 02:00 it becomes 03:00, which is 01:00 UTC.
    ['2024-03-31', '01:30', 'Europe/Madrid', '2024-03-31T00:30Z'],
    ['2024-03-31', '03:30', 'Europe/Madrid', '2024-03-31T01:30Z'],
    // Autumn: at 03:00 it becomes 02:00, also 01:00 UTC; 02:30 comes twice and is the first.
    ['2024-10-27', '01:30', 'Europe/Madrid', '2024-10-26T23:30Z'],
    ['2024-10-27', '02:30', 'Europe/Madrid', '2024-10-27T00:30Z'],
    ['2024-10-27', '03:30', 'Europe/Madrid', '2024-10-27T02:30Z'],
  ])('%s %s in %s is %s', (day, time, zone, instant) => {
    expect(merge_tz(at(day), at(`1970-01-01 ${time}`), zone)).toEqual(new Date(instant))
  })

  test('reads "now" from the zone, its day included', () => {
    vi.useFakeTimers({ now: new Date('2024-07-10T22:30:15Z') })
    expect(new_date_in_timezone('Europe/Madrid')).toEqual(at('2024-07-11 00:30:15'))
    expect(new_date_in_timezone('America/Bogota')).toEqual(at('2024-07-10 17:30:15'))
  })

  test('a clocking ends after the cut-off by the clock of Madrid', () => {
    const after = (time: string) => clockingIsAfterTime('20240710', new Date('2024-07-10T13:31Z'), time)
    expect([after('15:30'), after('15:31'), after('15:3')]).toEqual([true, false, true])
  })
})

test('offsets are added to the local time', () => {
  expect(undo_tz(at('2024-07-10 08:15'), 'Europe/Madrid')).toEqual(at('2024-07-10 10:15'))
})

test('bad keys and cut-offs are reported, not thrown', () => {
  const log = vi.spyOn(console, 'error').mockReturnValue()
  expect(parse_key('2024030')).toBeNull()
  expect(clockingIsAfterTime('20240710', new Date(), '0815')).toBe(true)
  expect(log.mock.calls).toEqual([
    ['Bad key', '2024030'],
    ['bad format for clockingIsAfterTime', '0815'],
  ])
})

test('an end before its start belongs to the next day, but one already there stays', () => {
  const time = (clock: string) => at(`1970-01-01 ${clock}`)
  const day = at('2024-03-05')
  expect(merge_day_next_day(day, time('23:00'), time('22:00'))).toEqual(at('2024-03-05 23:00'))
  expect(merge_tz_day_next_day(day, time('06:00'), 'Europe/Madrid', time('22:00'))).toEqual(
    at('2024-03-06 06:00'),
  )
  const end = at('2024-03-06 06:00')
  expect(merge_tz_day_next_day(end, end, 'Europe/Madrid', at('2024-03-05 22:00'))).toEqual(end)
})

test.each([
  ['20240302', true],
  ['20240303', true],
  ['20240304', false],
  ['20240310', false],
  ['20240311', true],
  ['20240401', true],
])('day %s lies on or beyond the edge of the window: %s', (key, frontier) => {
  expect(is_frontier(key, window)).toBe(frontier)
})

describe('ranges', () => {
  test('cuts an item to the window and keeps what it was', () => {
    const item = { start: at('2024-03-01'), end: window.frontier_lte }
    do_fix_range(item, window)
    expect(item).toEqual({
      start: window.frontier_gte,
      old_start: at('2024-03-01'),
      end: window.frontier_lte,
      old_end: window.frontier_lte,
    })
  })

  test('an item without an end ends now', () => {
    vi.useFakeTimers({ now: at('2024-03-05 10:00') })
    const item = { start: at('2024-03-05 08:00') }
    do_fix_range(item, window)
    expect(item).toEqual({ start: at('2024-03-05 08:00'), end: at('2024-03-05 10:00'), is_open: true })
  })

  const range = { $gte: at('2024-03-04 08:00'), $lte: at('2024-03-04 16:00') }
  test.each([
    ['ends as the range begins', { start: at('2024-03-04 07:00'), end: at('2024-03-04 08:00') }, true],
    ['starts in its last minute', { start: at('2024-03-04 16:00'), end: at('2024-03-04 17:00') }, false],
    ['has no end', { start: at('2024-03-04 09:00') }, false],
    ['has no dates', { start: 'soon', end: new Date(NaN) } as unknown as TimedItem, false],
  ])('an item that %s', (_, item, kept) => {
    expect(date_range_filter(range)(item)).toBe(kept)
    expect(date_range_filter({})(item)).toBe(true)
  })

  test('a bare day in text counts as that local day', () => {
    const item = { start: '2024-03-04', end: '2024-03-05' } as unknown as TimedItem
    expect(date_range_filter(range)(item)).toBe(true)
    expect(item).toEqual({ start: at('2024-03-04'), end: at('2024-03-05') })
  })
})

test.each([
  ['2020-07-01', '2020-08-31', false, true],
  ['2020-07-01', '2020-08-31', true, false], // meant for 2020 only
  ['2020-12-01', '2021-08-31', false, false], // crosses the new year
])('15 July 2025 lies in %s to %s (that year only: %s): %s', (start, end, non_periodic, found) => {
  const descriptor = { non_periodic, periods: [{ start: at(start), end: at(end) }] }
  expect(find_temporal_descriptor(at('2025-07-15'), [descriptor])).toBe(found ? descriptor : undefined)
})

test('breaks are the gaps between clockings, and the time since clocking out', () => {
  const clocking = (from: string, to: string) => ({
    start: at(`2024-03-05 ${from}`),
    end: at(`2024-03-05 ${to}`),
    stopDate: at(`2024-03-05 ${to}`),
  })
  const clockings = [clocking('13:00', '15:00'), clocking('08:00', '12:00')].sort(sort_by_start_end_fn)
  expect(calculate_clocked_breaks(clockings, at('2024-03-05 16:00'))).toEqual([
    { start: at('2024-03-05 12:00'), end: at('2024-03-05 13:00') },
    { start: at('2024-03-05 15:00'), end: at('2024-03-05 16:00'), ongoing: true },
  ])
})

test.each([
  [1.5, 1, 30, 0],
  [0.999999, 0, 59, 60],
  [-1.5, -2, 30, 0],
  [undefined, 0, 0, 0],
])('%s hours are %s h %s min %s s', (decimal, hours, minutes, seconds) => {
  expect(duration(decimal)).toEqual({ hours, minutes, seconds })
})
