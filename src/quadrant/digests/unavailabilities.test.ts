import { expect, test } from 'vitest'
import { account, at, time } from '../examples/office'
import { in_every_zone } from '../examples/zones'
import type { UnavailabilityRule } from '../types'

/** Monday 4 to Sunday 10 March 2024; Friday is a holiday. */
const week = (unavailabilities: UnavailabilityRule, from?: string, to?: string) =>
  account({
    company: {
      calendars: [
        {
          _id: 'calendar',
          years: [{ year: 2024, bankingHolidays: [{ start: at('2024-03-08'), title: 'Fair' }] }],
        },
      ],
    },
    employee: {
      unavailabilities: [
        { start: from ? at(from) : undefined, end: to ? at(to) : undefined, unavailabilities },
      ],
    },
    from: '2024-03-04',
    to: '2024-03-10',
  }).worker

in_every_zone(() => {
  test.each<[string, UnavailabilityRule, [string?, string?], number[]]>([
    ['Monday and Wednesday', { repeatDays: { L: true, M: false, X: true } }, [], [1, 0, 1, 0, 0, 0, 0]],
    ['Monday and holidays', { repeatDays: { L: true }, dont_work_festives: true }, [], [1, 0, 0, 0, 1, 0, 0]],
    ['working days', { dont_work_working_day: true }, [], [1, 1, 1, 1, 0, 0, 0]],
    [
      'working days from Wednesday on',
      { dont_work_working_day: true },
      ['2024-03-06'],
      [0, 0, 1, 1, 0, 0, 0],
    ],
    [
      'a rule of last year',
      { dont_work_working_day: true },
      [undefined, '2023-12-31'],
      [0, 0, 0, 0, 0, 0, 0],
    ],
    [
      'a rule without an end time',
      { repeatDays: { L: true }, start_time: time('09:00') },
      [],
      [0, 0, 0, 0, 0, 0, 0],
    ],
  ])('%s', (_, rule, validity, days) => {
    const worker = week(rule, ...validity)
    const counted = ['04', '05', '06', '07', '08', '09', '10'].map(
      (day) => worker.days[`202403${day}`]?.unavailabilities_count ?? 0,
    )
    expect(counted).toEqual(days)
    const events = worker.events.filter(({ request_type }) => request_type === 'unavailability')
    expect(events).toHaveLength(days.filter(Boolean).length)
  })

  test.each([
    ['09:00', '13:00', { total_hours: 4, day_hours: 4, night_hours: 0 }],
    ['20:00', '02:00', { total_hours: 6, day_hours: 2, night_hours: 4 }],
  ])('Tuesdays from %s to %s', (from, to, hours) => {
    const worker = week({ repeatDays: { M: true }, start_time: time(from), end_time: time(to) })
    expect(worker.unavailabilities_hours_detail).toMatchObject(hours)
    expect(worker).toMatchObject({ unavailabilities_count: 0, unavailabilities_hours: hours.total_hours })
  })
})
