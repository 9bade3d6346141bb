import { expect, test } from 'vitest'
import type { Parametrization } from '../types'
import { account, at, clocking, schedule, time } from './office'
import { in_every_zone } from './zones'

/** Two moments, on the last day of February 2024 and the days after it: "29 22:00" to "01 06:00". */
type Span = [string, string]

interface Work {
  /** From Monday to Friday: the earliest start, the usual one, and the end. */
  flexible?: [string, string, string]
  shifts?: Span[]
  onCall?: Span
  clocked: Span[]
  /** Filed by hand. */
  overtime?: Span
  settings?: Parametrization
}

const moment = (text: string) => `2024-${text.startsWith('29') ? '02' : '03'}-${text}`

/** Hours worked, hours of overtime, and the balance, in an account of one day: the month ends between the two. */
function figures_of(day: string, { flexible, shifts = [], onCall, clocked, overtime, settings }: Work) {
  const shift = ([from, to]: Span) => ({ _id: from, start: at(moment(from)), end: at(moment(to)) })
  const [flex_start, start, end] = (flexible ?? []).map(time)
  const { worker } = account({
    company: { schedules: flexible && [schedule({ flex_start, start, end })], parametrization: settings },
    employee: {
      shifts: [...shifts.map(shift), ...(onCall ? [{ ...shift(onCall), availability: true }] : [])],
      presences: clocked.map(([from, to]) => clocking(moment(from), moment(to))),
      absences: overtime && [
        {
          request_id: 'overtime',
          request_type: 'overtime',
          startDate: at(moment(overtime[0].slice(0, 2))),
          startTime: time(overtime[0].slice(3)),
          endTime: time(overtime[1].slice(3)),
        },
      ],
    },
    from: day,
    to: day,
  })
  const { worked_hours, extra_hours, measured_overtime_hours } = worker
  return [worked_hours, extra_hours, measured_overtime_hours]
}

const NOTHING = [0, 0, 0]
const reconciled = { reconcile_clocking_schedule: true }
const office: Span[] = [['29 09:00', '29 17:00']]
const night: Span[] = [['29 22:00', '01 06:00']]
const guard: Span[] = [['29 08:00', '01 08:00']]
const morning: Span = ['01 06:00', '01 08:00']

in_every_zone(() => {
  test.each<[string, Work, number[], number[]]>([
    [
      'overtime that was filed but is no planned time',
      {
        shifts: office,
        clocked: [['29 09:00', '29 19:00']],
        overtime: ['29 17:00', '29 19:00'],
        settings: reconciled,
      },
      [8, 2, 0],
      NOTHING,
    ],
    [
      'only one of its two hours was worked',
      {
        shifts: office,
        clocked: [['29 09:00', '29 18:00']],
        overtime: ['29 17:00', '29 19:00'],
        settings: reconciled,
      },
      [8, 2, -1],
      NOTHING,
    ],
    [
      'a guard of a whole day, relieved two hours late',
      { shifts: guard, clocked: [['29 08:00', '01 10:00']] },
      [26, 0, 2],
      NOTHING,
    ],
    [
      // 17 + 6.5 hours; then five minutes less than a day.
      'two guards in a row, the first with a break and five minutes too long',
      {
        shifts: [...guard, ['01 08:00', '02 08:00']],
        clocked: [
          ['29 08:00', '01 01:00'],
          ['01 01:35', '01 08:05'],
          ['01 08:05', '02 08:00'],
        ],
      },
      [23.5, 0, -0.5],
      [23 + 55 / 60, 0, -5 / 60],
    ],
    [
      // 7 + 17 hours.
      'a morning and the guard after it, clocked as one',
      {
        shifts: [
          ['29 08:00', '29 15:00'],
          ['29 15:00', '01 08:00'],
        ],
        clocked: [['29 08:00', '01 08:00']],
      },
      [24, 0, 0],
      NOTHING,
    ],
    [
      // Forgotten, as nobody works for 31 hours: the next day's seven are proposed.
      'a guard of a whole day and the morning after it, clocked as one',
      {
        shifts: [...guard, ['01 08:00', '01 15:00']],
        clocked: [['29 08:00', '01 15:00']],
        settings: { create_virtual_clocking: true },
      },
      [1 / 3600, 0, 1 / 3600 - 24],
      [7, 0, 0],
    ],
    [
      // 8 hours; then 2.5 and 5.5.
      'flexible hours after a night on call',
      {
        flexible: ['07:00', '09:00', '17:00'],
        onCall: ['29 17:00', '01 09:00'],
        clocked: [...office, ['01 07:30', '01 10:00'], ['01 10:20', '01 15:50']],
      },
      [8, 0, 0],
      [8, 0, 0],
    ],
    [
      // 8 hours, and 10:05 on call. Then 4:55 and 3:10 hours, of which 8 were planned.
      'on call until the next evening: called out until five minutes into a shift, ten minutes early for another',
      {
        shifts: [...office, ['01 09:00', '01 14:00'], ['01 15:00', '01 18:00']],
        onCall: ['29 18:00', '01 18:00'],
        clocked: [
          ['29 09:00', '29 17:00'],
          ['29 23:00', '01 09:05'],
          ['01 09:05', '01 14:00'],
          ['01 14:50', '01 18:00'],
        ],
      },
      [18 + 5 / 60, 0, 10 + 5 / 60],
      [8 + 5 / 60, 0, 5 / 60],
    ],
    [
      'whoever is on call after his shift can forget to clock out',
      { shifts: office, onCall: ['29 17:00', '01 17:00'], clocked: [['29 09:00', '01 10:00']] },
      [1 / 3600, 0, 1 / 3600 - 8],
      NOTHING,
    ],
    [
      'overtime after a night, three minutes short',
      { shifts: night, clocked: [['29 22:00', '01 07:57']], overtime: morning },
      [9.95, 2, -0.05],
      NOTHING,
    ],
    [
      'overtime after a night, where overtime that nobody filed is proposed',
      {
        shifts: night,
        clocked: [['29 22:00', '01 08:00']],
        overtime: morning,
        settings: { create_virtual_overtime: { enabled: true } },
      },
      [10, 2, 0],
      NOTHING,
    ],
    [
      'overtime after midnight',
      {
        shifts: [['29 16:00', '01 00:00']],
        clocked: [['29 16:00', '01 02:00']],
        overtime: ['01 00:00', '01 02:00'],
      },
      [10, 2, 0],
      NOTHING,
    ],
    [
      'overtime before midnight, for the shift after it',
      {
        shifts: [['01 00:00', '01 08:00']],
        clocked: [['29 22:00', '01 08:00']],
        overtime: ['29 22:00', '01 00:00'],
      },
      NOTHING,
      [10, 2, 0],
    ],
  ])('%s', (_, work, february, march) => {
    const close_to = (figures: number[]) => figures.map((hours) => expect.closeTo(hours, 9))
    expect(figures_of('2024-02-29', work)).toEqual(close_to(february))
    expect(figures_of('2024-03-01', work)).toEqual(close_to(march))
  })
})
