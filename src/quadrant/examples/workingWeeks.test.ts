import { expect, test } from 'vitest'
import { account, at, by_day, clocking, schedule, time, warnings_of } from './office'
import { in_every_zone } from './zones'

in_every_zone(() => {
  // Monday 4 to Sunday 10 March 2024. From 9 to 18 with an hour for lunch: 8 hours a day, 40 a week.
  test('an ordinary week at the office', () => {
    const lunch = { start: time('14:00'), duration: 60 }
    const { worker, result } = account({
      company: { schedules: [schedule({ start: time('09:00'), end: time('18:00'), breaks: [lunch] })] },
      employee: {
        presences: [
          clocking('2024-03-04 09:00', '14:00'), // 5 + 3 = 8: as planned
          clocking('2024-03-04 15:00', '18:00'),
          clocking('2024-03-05 09:00', '14:00'), // 5 + 4 = 9: an hour more
          clocking('2024-03-05 15:00', '19:00'),
          clocking('2024-03-06 09:30', '14:00'), // 4.5 + 3 = 7.5: half an hour late
          clocking('2024-03-06 15:00', '18:00'),
          // Thursday: nothing
          clocking('2024-03-08 09:00', '15:00'), // 6: two hours less, and no lunch
        ],
      },
      from: '2024-03-04',
      to: '2024-03-10',
    })
    expect(by_day(worker.days, 'worked_hours')).toEqual([8, 9, 7.5, 0, 6, 0, 0])
    expect(by_day(worker.days, 'scheduled_hours')).toEqual([8, 8, 8, 8, 8, 0, 0])
    expect(by_day(worker.days, 'measured_overtime_hours')).toEqual([0, 1, -0.5, -8, -2, 0, 0])
    expect(worker).toMatchObject({ worked_hours: 30.5, scheduled_hours: 40, measured_overtime_hours: -9.5 })
    expect(result.totals).toMatchObject({
      worked_hours: 30.5,
      scheduled_hours: 40,
      free_count: 2,
      clocking_count: 7,
    })
    expect(Object.values(worker.days).map(warnings_of)).toEqual([
      [],
      ['non_reported_overtime', 'late_out_of_work'],
      ['late_to_work'],
      ['fail_to_work'],
      ['early_out_of_work'],
      [],
      [],
    ])
  })

  // The night belongs to the day on which it began: Friday's last six hours are worked on Saturday.
  test('a week of nights', () => {
    const nights = ['04', '05', '06', '07', '08']
    const { worker } = account({
      company: { schedules: [schedule({ start: time('22:00'), end: time('06:00') })] },
      employee: {
        presences: [
          ...nights
            .slice(0, 4)
            .map((day, i) => clocking(`2024-03-${day} 22:00`, `2024-03-${nights[i + 1]} 06:00`)),
          clocking('2024-03-08 21:00', '2024-03-09 07:00'), // an hour early, and an hour into the morning
        ],
      },
      from: '2024-03-04',
      to: '2024-03-10',
    })
    expect(by_day(worker.days, 'scheduled_hours')).toEqual([8, 8, 8, 8, 8, 0, 0])
    expect(by_day(worker.days, 'worked_hours')).toEqual([8, 8, 8, 8, 10, 0, 0])
    expect(worker.scheduled_hours_detail).toMatchObject({ total_hours: 40, night_hours: 40, day_hours: 0 })
    // 4 × 8 by night; then 21 to 22 and 6 to 7 by day, 22 to 6 by night.
    expect(worker.worked_hours_detail).toMatchObject({ total_hours: 42, night_hours: 40, day_hours: 2 })
  })

  // In Madrid the night of 31 March 2024 lasts an hour less, that of 27 October an hour more. Who works from 22
  // to 6 by the clock is paid 8 hours on both, and everywhere.
  // Nor does it matter that the phone is elsewhere, as long as the workplace is where it is.
  test.each([
    ['2024-03-30', '2024-03-31', undefined],
    ['2024-10-26', '2024-10-27', undefined],
    ['2024-03-30', '2024-03-31', 'Europe/Madrid'],
    ['2024-10-26', '2024-10-27', 'Europe/Madrid'],
  ])('the night of %s, when clocks change', (saturday, sunday, tz) => {
    const { worker } = account({
      company: tz ? { workplaces: [{ _id: 'office', tz }] } : {},
      employee: {
        shifts: [{ _id: 'night', start: at(`${saturday} 22:00`), end: at(`${sunday} 06:00`) }],
        presences: [clocking(`${saturday} 22:00`, `${sunday} 06:00`)],
      },
      from: saturday,
      to: sunday,
    })
    // Saturday is a free day, so its hours are festive ones, also those after midnight.
    const night = { total_hours: 8, night_festive: 8, day_festive: 0, night_hours: 0, day_hours: 0 }
    expect(worker.scheduled_hours_detail).toMatchObject(night)
    expect(worker.worked_hours_detail).toMatchObject(night)
    expect(by_day(worker.days, 'worked_hours')).toEqual([8, 0])
    expect(worker.measured_overtime_hours).toBe(0)
  })

  // The break belongs to the day on which the shift begins, where in these minutes the clock leaps.
  test.each([
    ['2024-03-31', '2024-04-01', '01:45'],
    ['2024-10-27', '2024-10-28', '02:30'],
  ])('the night after the change of %s has its half hour of break', (sunday, monday, start) => {
    const { worker } = account({
      company: { workplaces: [{ _id: 'office', tz: 'Europe/Madrid' }] },
      employee: {
        shifts: [
          {
            _id: 'night',
            start: at(`${sunday} 22:00`),
            end: at(`${monday} 06:00`),
            breaks: [{ start: time(start), duration: 30 }],
          },
        ],
      },
      from: sunday,
      to: sunday,
    })
    expect(worker.scheduled_hours).toBe(7.5)
  })

  test('a cycle of four days on and two off, begun weeks before', () => {
    const on = { start: time('07:00'), end: time('15:00'), workable: true }
    const off = { start: time('00:00'), end: time('00:00'), workable: false }
    const { worker } = account({
      employee: { sequences: [{ _id: 'cycle', start: at('2024-02-01'), days: [on, on, on, on, off, off] }] },
      from: '2024-03-04',
      to: '2024-03-10',
    })
    // 32 days after the first of February: 32 mod 6 = 2, so two days on, two off, three on.
    expect(by_day(worker.days, 'scheduled_hours')).toEqual([8, 8, 0, 0, 8, 8, 8])
  })
})
