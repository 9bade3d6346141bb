import { describe, expect, test } from 'vitest'
import { aggregate_hours, create_aggregation_template, init_hours_detail } from './aggregation'
import { in_every_zone } from './examples/zones'
import {
  calculate_flags_for_day,
  calculate_omit_break_duration_hours,
  calculate_prorrata_partial_effective_split,
  divide_obj_vectorial,
  split_count,
} from './hours'
import { merge_tz } from './time'
import type { HoursDetail, QuadrantCompany, ScheduleBreak } from './types'

const time = (clock: string) => new Date(`1970-01-01T${clock}`)
const TZ = 'Europe/Madrid'

/** Splits a time on 5 March 2024, or another day, of a worker in Madrid. */
function split(
  from: string,
  to: string,
  {
    festive = false,
    breaks,
    bounds,
    percentage_reduction,
  }: {
    festive?: boolean
    breaks?: ScheduleBreak[]
    bounds?: [string, string]
    percentage_reduction?: number
  } = {},
): HoursDetail {
  const in_madrid = (reading: string) => {
    const date = new Date(reading.includes('T') ? reading : `2024-03-05T${reading}`)
    return merge_tz(date, date, TZ)
  }
  const day = { ...create_aggregation_template('20240305'), festive_count: festive ? 1 : 0 }
  const company: QuadrantCompany = { _id: 'c' }
  if (bounds) {
    const [startOfDayHours, startOfNightHours] = bounds.map(time)
    company.parametrization = { night_hours_cfg: { startOfDayHours, startOfNightHours } }
  }
  return split_count(in_madrid(from), in_madrid(to), day, breaks, { tz: TZ, percentage_reduction }, company)
}

const detail = (
  total_hours: number,
  day_hours: number,
  night_hours: number,
  day_festive = 0,
  night_festive = 0,
) => ({ total_hours, day_hours, night_hours, day_festive, night_festive })

in_every_zone(() => {
  test.each([
    ['an evening', () => split('20:00', '23:30'), detail(3.5, 2, 1.5)],
    ['a long day', () => split('05:00', '23:00'), detail(18, 16, 2)],
    ['a long holiday', () => split('05:00', '23:00', { festive: true }), detail(18, 0, 0, 16, 2)],
    ['a night', () => split('20:00', '2024-03-06T02:00'), detail(6, 2, 4)],
    [
      'a night into a working day',
      () => split('20:00', '2024-03-06T02:00', { festive: true }),
      detail(6, 0, 0, 2, 4),
    ],
    ['two whole days', () => split('00:00', '2024-03-07T00:00'), detail(48, 32, 16)],
    ['own bounds', () => split('06:30', '07:30', { bounds: ['07:00', '21:00'] }), detail(1, 0.5, 0.5)],
    ['half a working day', () => split('05:00', '23:00', { percentage_reduction: 50 }), detail(9, 8, 1)],
    ['none of it', () => split('05:00', '23:00', { percentage_reduction: 0 }), detail(0, 0, 0)],
    // The hour that the clock leaves out or shows twice is not counted otherwise than on any other night.
    ['the night of spring', () => split('2024-03-30T22:00', '2024-03-31T06:00'), detail(8, 0, 8)],
    ['the night of autumn', () => split('2024-10-26T22:00', '2024-10-27T06:00'), detail(8, 0, 8)],
  ])('splits %s', (_, hours, expected) => {
    expect(hours()).toEqual(expected)
  })

  test.each([
    ['at 13:00', '13:00', { duration: 60 }, ['09:00', '17:00'], detail(7, 7, 0)],
    ['at night', '23:00', { duration: 60 }, ['16:00', '2024-03-06T00:00'], detail(7, 6, 1)],
    // Six day hours and two night hours share it three to one.
    ['at any time', '', { duration: 60 }, ['16:00', '2024-03-06T00:00'], detail(7, 5.25, 1.75)],
    ['that is ignored', '', { duration: 60, ignore_break: true }, ['09:00', '17:00'], detail(8, 8, 0)],
    ['longer than the work', '', { duration: 600 }, ['09:00', '17:00'], detail(0, 0, 0)],
  ])('takes off a break %s', (_, start, pause, [from, to], expected) => {
    const breaks = [start ? { ...pause, start: time(start) } : pause]
    expect(split(from, to, { breaks })).toEqual(expected)
  })
})

test('omitted breaks count in hours, or all of them where the schedule omits breaks', () => {
  const breaks = [{ duration: 30, omit_break: true }, { duration: 60 }, { duration: 15, ignore_break: true }]
  expect(calculate_omit_break_duration_hours(breaks)).toBe(0.5)
  expect(calculate_omit_break_duration_hours(breaks, true)).toBe(1.5)
})

describe('no division spoils a total', () => {
  test('by zero', () => {
    const zero = init_hours_detail()
    expect(calculate_prorrata_partial_effective_split(zero, 0, 0)).toEqual(zero)
    expect(divide_obj_vectorial(detail(8, 8, 0), zero)).toEqual(zero)
  })

  test('and neither does a value that is no number', () => {
    expect(aggregate_hours(detail(NaN, 1, 0), detail(2, 2, 0))).toEqual(detail(2, 3, 0))
  })
})

test.each([
  [{}, ['clocked_out']],
  [{ vacations_count: 0.5 }, ['clocked_out', 'fractional_vacation']],
  [{ vacations_count: 1 }, ['clocked_out', 'unavailable', 'vacation']],
  [{ absence_hours: 2, not_clocked_out: 1 }, ['partial_absence']],
  [{ absence_hours: 2, absence_count: 1 }, ['absence', 'clocked_out', 'unavailable']],
  [{ schedules: [{ type: 'shift', availability: true }] }, ['availability', 'clocked_out']],
] as const)('a day with %j is %j', (counts, flags) => {
  const found = calculate_flags_for_day({
    ...create_aggregation_template(),
    ...structuredClone(counts),
  } as never)
  expect(
    Object.entries(found)
      .filter(([, set]) => set)
      .map(([name]) => name)
      .sort(),
  ).toEqual(flags)
  expect('unavailable' in found).toBe((flags as readonly string[]).includes('unavailable'))
})
