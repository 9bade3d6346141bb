import { afterEach, expect, test, vi } from 'vitest'
import type { Parametrization, Presence } from '../types'
import { account, at, by_day, clocking, schedule, time, warnings_of } from './office'
import { in_every_zone } from './zones'

afterEach(() => void vi.useRealTimers())

const SETTINGS: Parametrization[] = [
  {},
  { create_virtual_clocking: true },
  { reconcile_clocking_schedule: true },
  { create_virtual_clocking: true, reconcile_clocking_schedule: true },
]

/** Thursday 7 to Saturday 9 March 2024; the same shift from Monday to Friday. */
const end_of_week = (
  from: string,
  to: string,
  presences: Presence[],
  parametrization: Parametrization = {},
) =>
  account({
    company: { schedules: [schedule({ start: time(from), end: time(to) })], parametrization },
    employee: { presences },
    from: '2024-03-07',
    to: '2024-03-09',
  }).worker

in_every_zone(() => {
  test.each(SETTINGS)('who comes five minutes before midnight works the shift after it: %j', (settings) => {
    const worker = end_of_week(
      '00:00',
      '08:00',
      [
        clocking('2024-03-06 23:55', '2024-03-07 08:00'),
        clocking('2024-03-07 23:55', '2024-03-08 08:00'),
        clocking('2024-03-09 23:55', '2024-03-10 00:05'), // no shift on Sunday: Saturday's own ten minutes
      ],
      settings,
    )
    // 8 hours and 5 minutes, of which only the 8 planned ones count where clockings are reconciled.
    const [shift, lost] = settings.reconcile_clocking_schedule ? [8, 5 / 60] : [8 + 5 / 60, 0]
    const saturday = settings.reconcile_clocking_schedule ? 0 : 10 / 60
    const worked = by_day(worker.days, 'worked_hours') as number[]
    expect(worked.map((hours) => Math.round(hours * 60))).toEqual(
      [shift, shift, saturday].map((hours) => Math.round(hours * 60)),
    )
    expect(worker.days['20240307'].non_effective_hours).toBeCloseTo(lost, 9)
    expect(by_day(worker.days, 'clocking_count')).toEqual([1, 1, 1])
  })

  test.each(SETTINGS)('a night with a break at two is one shift: %j', (settings) => {
    const worker = end_of_week(
      '22:00',
      '06:00',
      [
        clocking('2024-03-07 02:30', '06:00'), // the end of Wednesday's shift, which is not asked for
        clocking('2024-03-07 22:00', '2024-03-08 02:00'),
        clocking('2024-03-08 02:30', '06:00'),
        clocking('2024-03-08 22:00', '2024-03-09 02:00'),
        clocking('2024-03-09 02:30', '06:00'),
      ],
      settings,
    )
    // 4 + 3.5 hours of the 8 planned ones.
    expect(by_day(worker.days, 'worked_hours')).toEqual([7.5, 7.5, 0])
    expect(by_day(worker.days, 'measured_overtime_hours')).toEqual([-0.5, -0.5, 0])
    expect(worker.non_effective_hours).toBe(0)
    expect(warnings_of(worker.days['20240309'])).toEqual([])
  })

  test.each<[string, string[], string[], number[]]>([
    [
      'in the second half of a night is taken from that night',
      ['22:00', '06:00'],
      ['08 04:00', '06:00'],
      [6, 8],
    ],
    // More of it lies in the night on call than in the shift.
    ['from before a shift is taken from that shift', ['09:00', '17:00'], ['08 07:00', '10:00'], [8, 5]],
    [
      'from before midnight is taken from the shift after it, to which one may come earlier',
      ['00:00', '08:00', '23:00'],
      ['07 23:00', '02:00'],
      [8, 5],
    ],
  ])('leave %s, also for somebody on call', (_, shift, [from, to], hours) => {
    const [start, end, flex_start] = shift.map(time)
    const leave = { request_type: 'absence', request_subtype: 'others' }
    const on_day = { startDate: at(`2024-03-${from.slice(0, 2)}`), startTime: time(from.slice(3)) }
    const on_call = { start: at('2024-03-07 17:00'), end: at('2024-03-08 09:00'), availability: true }
    const { worker } = account({
      company: { schedules: [schedule({ flex_start, start, end })] },
      employee: {
        absences: [{ ...leave, ...on_day, endTime: time(to) }],
        shifts: [on_call],
      },
      from: '2024-03-07',
      to: '2024-03-08',
    })
    const scheduled = by_day(worker.days, 'scheduled_hours')
    expect(scheduled).toEqual(hours.map((planned) => expect.closeTo(planned, 9)))
  })

  test.each([
    ['03:00', []],
    ['06:30', ['fail_to_clockout']],
  ])('who is back from his break is at work until the night ends: %s', (now, warnings) => {
    vi.useFakeTimers({ now: at(`2024-03-09 ${now}`), toFake: ['Date'] })
    const presences = [clocking('2024-03-08 22:00', '2024-03-09 02:00'), clocking('2024-03-09 02:30')]
    const friday = end_of_week('22:00', '06:00', presences).days['20240308']
    expect(warnings_of(friday).filter((type) => type === 'fail_to_clockout')).toEqual(warnings)
  })
})
