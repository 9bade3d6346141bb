import { expect, test } from 'vitest'
import { account, at, by_day, schedule, time } from '../examples/office'
import { in_every_zone } from '../examples/zones'
import type { AbsenceEntry, Parametrization, VacationPolicy } from '../types'

/** Monday 4 to Sunday 10 March 2024, 8 hours a day; Friday is a holiday. */
const week = (absences: AbsenceEntry[], parametrization: Parametrization = {}, policy: VacationPolicy = {}) =>
  account({
    company: {
      schedules: [schedule({ start: time('09:00'), end: time('17:00') })],
      calendars: [
        {
          _id: 'calendar',
          years: [{ year: 2024, bankingHolidays: [{ start: at('2024-03-08'), title: 'Fair' }] }],
        },
      ],
      vacation_contract_data: [{ _id: 'vacation', freeDays: ['Saturday', 'Sunday'], ...policy }],
      parametrization,
    },
    employee: { absences },
    from: '2024-03-04',
    to: '2024-03-10',
  })

const request = (request_type: string, more: Partial<AbsenceEntry> = {}): AbsenceEntry => ({
  request_id: request_type,
  request_type,
  startDate: at('2024-03-04'),
  endDate: at('2024-03-10'),
  ...more,
})

const on_tuesday = (from: string, to: string): Partial<AbsenceEntry> => ({
  startDate: at('2024-03-05'),
  endDate: at('2024-03-05'),
  startTime: time(from),
  endTime: time(to),
})

in_every_zone(() => {
  test.each<[string, VacationPolicy, number[]]>([
    ['working days', {}, [1, 1, 1, 1, 0, 0, 0]],
    ['working days and holidays', { count_festive_as_banking_holiday: true }, [1, 1, 1, 1, 1, 0, 0]],
    ['natural days', { is_natural: true }, [1, 1, 1, 1, 1, 1, 1]],
    [
      'natural days but holidays',
      { is_natural: true, count_banking_holiday_as_festive: true },
      [1, 1, 1, 1, 0, 1, 1],
    ],
  ])('a vacation that takes %s', (_, policy, days) => {
    const { worker } = week([request('vacation')], {}, policy)
    expect(by_day(worker.days, 'vacations_count')).toEqual(days)
  })

  test('a fraction that is none takes no vacation', () => {
    const { worker, result } = week([request('vacation', { fraction: { numerator: 1, denominator: 0 } })])
    expect(worker).toMatchObject({ vacations_count: 0, scheduled_hours: 32 })
    expect(result.totals.vacations_count).toBe(0)
  })

  test('the same training is absence in one company and work in another', () => {
    const training = () => [request('absence', { request_subtype: 'training' })]
    const absent = week(training()).worker
    expect(absent).toMatchObject({ absence_count: 7, compensated_count: 0, training_count: 7 })
    expect(absent).toMatchObject({ absence_regular_count: 4, absence_freestive_count: 3 })
    const compensated = week(training(), { calculate_compensated: true }).worker
    expect(compensated).toMatchObject({ absence_count: 0, compensated_count: 7, training_count: 7 })
    expect(compensated.events).toContainEqual(
      expect.objectContaining({ request_id: 'absence', compensated: true }),
    )
  })

  test('confinement counts on the days with work only', () => {
    const { worker } = week([request('absence', { request_subtype: 'covid19' })])
    expect(by_day(worker.days, 'covid_count')).toEqual([1, 1, 1, 1, 0, 0, 0])
  })

  test.each<[string, string, boolean, number]>([
    ['08:00', '10:00', false, 2],
    ['08:00', '10:00', true, 1], // work begins at 9
    ['18:00', '20:00', true, 0],
    ['10:00', '10:00', true, 0], // no length, and still a number
  ])(
    'an absence from %s to %s, reconciled with the schedule: %s',
    (from, to, reconcile_clocking_schedule, hours) => {
      const { result } = week([request('absence', { request_subtype: 'test', ...on_tuesday(from, to) })], {
        reconcile_clocking_schedule,
      })
      const detail = { total_hours: hours, day_hours: hours }
      expect(result.totals).toMatchObject({
        absence_hours: hours,
        test_hours: hours,
        absence_hours_detail: detail,
      })
      expect(result.totals.worked_hours_reconcile_breaks).toBe(reconcile_clocking_schedule ? hours : 0)
    },
  )

  test('remote work by the hour may be compensated as well', () => {
    const { worker } = week([request('remoting', on_tuesday('09:00', '12:00'))], {
      remoting_compensated_by_clocking: true,
    })
    expect(worker).toMatchObject({ remoting_hours: 3, compensated_hours: 3, remoting_count: 0 })
    // Day and night are told by the employee's clock, wherever the account is made.
    expect(worker.remoting_hours_detail).toMatchObject({ day_hours: 3, night_hours: 0 })
  })

  test('overtime counts what it was granted, else its own length', () => {
    const granted = { total_hours: 1, day_hours: 1, night_hours: 0, day_festive: 0, night_festive: 0 }
    const { worker, result } = week([
      request('overtime', { ...on_tuesday('17:00', '23:00'), project: 'old' }), // the last hour is night
      request('overtime', { ...on_tuesday('08:00', '23:00'), extra_hours_detail: granted }),
    ])
    expect(worker.extra_hours_detail).toMatchObject({ total_hours: 7, day_hours: 6, night_hours: 1 })
    expect(result.projects).toMatchObject({ old: { extra_hours: 6 }, _none: { extra_hours: 1 } })
  })
})
