import { expect, test } from 'vitest'
import { personal_matter_balance } from '../leaveBalance'
import type { AbsenceEntry, VacationPolicy } from '../types'
import { account, at, by_day, schedule, time } from './office'
import { in_every_zone } from './zones'

const office_hours = () => schedule({ start: time('09:00'), end: time('17:00') })

const request = (
  request_type: string,
  from: string,
  to: string,
  more: Partial<AbsenceEntry> = {},
): AbsenceEntry => ({
  _id: `${request_type} ${from}`,
  request_id: `${request_type} ${from}`,
  request_type,
  startDate: at(from),
  endDate: at(to),
  ...more,
})

in_every_zone(() => {
  test('holidays of the town, the region and the country', () => {
    const { worker } = account({
      company: {
        schedules: [office_hours()],
        calendars: [
          {
            _id: 'calendar',
            name: 'Sevilla',
            parent: 'Andalucía',
            years: [{ year: 2024, bankingHolidays: [{ start: at('2024-04-17'), title: 'Feria' }] }],
          },
        ],
      },
      calendars: [
        {
          name: 'España',
          years: [
            {
              year: 2024,
              bankingHolidays: [
                { start: at('2024-03-29'), title: 'Viernes Santo' },
                { start: at('2024-05-01'), title: 'Fiesta del Trabajo' },
              ],
            },
          ],
        },
        {
          name: 'Andalucía',
          parent: 'España',
          years: [{ year: 2024, bankingHolidays: [{ start: at('2024-03-28'), title: 'Jueves Santo' }] }],
        },
      ],
      // Monday 25 March to Sunday 21 April: four weeks, and the holiday of May lies outside.
      from: '2024-03-25',
      to: '2024-04-21',
    })
    const festive = Object.entries(worker.days).flatMap(([key, day]) =>
      day.festive ? [[key, day.festive]] : [],
    )
    expect(festive).toEqual([
      ['20240328', 'Jueves Santo'],
      ['20240329', 'Viernes Santo'],
      ['20240417', 'Feria'],
    ])
    // 20 days from Monday to Friday, less three, of 8 hours.
    expect(worker).toMatchObject({ festive_count: 3, scheduled_hours: 17 * 8 })
  })

  // Monday 8 to Friday 12 July 2024.
  test.each<[string, Partial<VacationPolicy>, Partial<AbsenceEntry>, number[]]>([
    ['by working days', {}, {}, [1, 1, 1, 1, 1, 0, 0]],
    ['by natural days the weekend counts as well', { is_natural: true }, {}, [1, 1, 1, 1, 1, 1, 1]],
    [
      'unless the request says working days',
      { is_natural: true },
      { treatAsLaboral: true },
      [1, 1, 1, 1, 1, 0, 0],
    ],
    ['in half days', {}, { fraction: { numerator: 1, denominator: 2 } }, [0.5, 0.5, 0.5, 0.5, 0.5, 0, 0]],
  ])('a week of vacation %s', (_, policy, more, days) => {
    const { worker } = account({
      company: {
        schedules: [office_hours()],
        vacation_contract_data: [{ _id: 'vacation', freeDays: ['Saturday', 'Sunday'], ...policy }],
      },
      employee: { absences: [request('vacation', '2024-07-08', '2024-07-12', more)] },
      from: '2024-07-08',
      to: '2024-07-14',
    })
    expect(by_day(worker.days, 'vacations_count')).toEqual(days)
    expect(worker.scheduled_hours).toBe(days[0] === 1 ? 0 : 20)
    expect(worker.measured_overtime_hours).toBe(days[0] === 1 ? 0 : -20)
  })

  test('who falls ill on vacation keeps the days, and an hour at the doctor is not owed', () => {
    const doctor = { startTime: time('10:00'), endTime: time('12:00'), request_subtype: 'medical_specialist' }
    const { worker } = account({
      company: { schedules: [office_hours()] },
      employee: {
        absences: [
          request('vacation', '2024-07-08', '2024-07-11'),
          request('sickness', '2024-07-10', '2024-07-11', { request_subtype: 'common_sickness' }),
          request('absence', '2024-07-12', '2024-07-12', doctor),
        ],
      },
      from: '2024-07-08',
      to: '2024-07-14',
    })
    expect(by_day(worker.days, 'vacations_count')).toEqual([1, 1, 0, 0, 0, 0, 0])
    expect(by_day(worker.days, 'sickness_count')).toEqual([0, 0, 1, 1, 0, 0, 0])
    // Friday: 8 hours less the two of the absence.
    expect(by_day(worker.days, 'scheduled_hours')).toEqual([0, 0, 0, 0, 6, 0, 0])
    expect(worker).toMatchObject({ absence_hours: 2, medical_specialist_hours: 2, full_scheduled_hours: 40 })
  })
})

test('personal matters take the hours asked for, and whole days those that were planned', () => {
  const matters = { _id: 'matters', years: [{ year: at('2024-01-01'), personal_matters: [{ hours: 24 }] }] }
  const company = {
    schedules: [office_hours()],
    default_personal_matters_id: 'matters',
    parametrization: { personal_matters: [matters] },
  }
  const leave = (from: string, to: string, more: Partial<AbsenceEntry> = {}) =>
    request('absence', from, to, { request_subtype: 'personal_matter', ...more })
  const { worker } = account({
    company,
    employee: {
      absences: [
        // Friday to Monday: two working days of eight hours.
        leave('2024-03-08', '2024-03-11'),
        leave('2024-04-02', '2024-04-02', {
          startTime: at('2024-04-02 10:00'),
          endTime: at('2024-04-02 12:30'),
        }),
      ],
    },
    from: '2024-01-01',
    to: '2024-12-31',
  })
  expect(personal_matter_balance(worker)).toEqual({ days_company: 24, days_employee: 24, pending_eoy: 5.5 })
})
