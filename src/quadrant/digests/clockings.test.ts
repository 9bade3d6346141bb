import { expect, test } from 'vitest'
import { account, clocking, schedule, time } from '../examples/office'
import { in_every_zone } from '../examples/zones'
import type { Presence, ScheduleBreak } from '../types'

/** From, to, and what else is known of it. */
type Clocking = [string, string, Partial<Presence>?]

interface Monday {
  hours?: [string, string]
  breaks?: ScheduleBreak[]
  clockings: Clocking[]
  reconciles?: boolean
}

/** Monday 4 March 2024 in a company that may count only the clocked time that was planned. */
const monday = ({ hours: [from, to] = ['09:00', '17:00'], breaks, clockings, reconciles = true }: Monday) =>
  account({
    company: {
      schedules: [schedule({ start: time(from), end: time(to), breaks })],
      projects: [{ _id: 'bridge', accountProject: 12, description: 'Bridge' }],
      parametrization: {
        reconcile_clocking_schedule: reconciles,
        gps_locations: [{ _id: 'port', name: 'Port' }],
        substract_after_duration: 24,
      },
    },
    employee: { presences: clockings.map(([from, to, more]) => clocking(`2024-03-04 ${from}`, to, more)) },
    from: '2024-03-04',
    to: '2024-03-04',
  })

in_every_zone(() => {
  test.each<[string, Monday, number, number]>([
    // Half an hour too early and an hour too late.
    ['outside the schedule', { clockings: [['08:30', '18:00']] }, 8, 1.5],
    // 5 + 6 hours, of which a day holds 9.
    [
      'beyond the daily limit',
      {
        hours: ['08:00', '20:00'],
        clockings: [
          ['08:00', '13:00'],
          ['14:00', '20:00'],
        ],
      },
      9,
      2,
    ],
    [
      'beyond the limit, which an omitted break raises',
      {
        hours: ['08:00', '20:00'],
        breaks: [{ duration: 60, omit_break: true }],
        clockings: [
          ['08:00', '13:00'],
          ['14:00', '20:00'],
        ],
      },
      10,
      1,
    ],
    // The ten hours of training are more than the limit; the shift after it must not take any of them away.
    [
      'after the limit was passed',
      {
        hours: ['08:00', '22:00'],
        clockings: [
          ['08:00', '18:00', { clocking_reason: 'training' }],
          ['19:00', '21:00'],
        ],
      },
      10,
      2,
    ],
    [
      'for another reason all of it is work',
      { clockings: [['08:30', '18:00', { clocking_reason: 'travel' }]] },
      9.5,
      0,
    ],
    [
      'abroad only the limit holds',
      { clockings: [['07:00', '18:00', { clocking_reason: 'international_clocking' }]] },
      9,
      2,
    ],
    ['where nothing is reconciled', { reconciles: false, clockings: [['08:30', '18:00']] }, 9.5, 0],
    // What the clocking says of itself comes first.
    [
      '6 effective hours of 8',
      { clockings: [['09:00', '17:00', { effective_time_clocking_hours: 6 }]] },
      6,
      2,
    ],
    [
      '6 effective hours of 8, stored as a text',
      { clockings: [['09:00', '17:00', { effective_time_clocking_hours: '6' as never }]] },
      6,
      2,
    ],
    [
      '3 lost hours of 8',
      { clockings: [['09:00', '17:00', { non_effective_time_clocking_hours: 3 }]] },
      5,
      3,
    ],
    [
      'more lost hours than there are',
      { clockings: [['09:00', '10:00', { non_effective_time_clocking_hours: 3 }]] },
      0,
      1,
    ],
    ['no work at all', { clockings: [['09:00', '17:00', { non_effective_time_clocking: true }]] }, 0, 8],
  ])('%s', (_, day, worked, lost) => {
    const { worker, result } = monday(day)
    expect(worker.worked_hours).toBeCloseTo(worked, 9)
    expect(worker.worked_hours_detail.day_hours).toBeCloseTo(worked, 9)
    expect(worker.non_effective_hours).toBeCloseTo(lost, 9)
    expect(result.projects?._none).toMatchObject({ label: 'Sin proyecto' })
    expect(result.projects?._none.non_effective_hours).toBeCloseTo(lost, 9)
  })

  test('hours by project and by place', () => {
    const { result } = monday({
      reconciles: false,
      clockings: [
        ['09:00', '11:00', { project: '12', location_match_out: { _id: 'port' } }],
        ['11:00', '14:00', { project: 'old', location_match_in: { _id: 'gone' } }],
        ['14:00', '15:00', { project: 'bridge', location_match_in: { _id: 'port' } }],
      ],
    })
    expect(result.projects).toMatchObject({
      12: { label: 'Bridge', worked_hours: 3 },
      old: { label: 'PROYECTO BORRADO', worked_hours: 3 },
    })
    expect(result.locations).toMatchObject({
      port: { label: 'Port', worked_hours: 3 },
      gone: { label: 'LOCALIZACIÓN BORRADA', worked_hours: 3 },
    })
  })

  test('a clocking of no length, and one that cannot be read, count nothing', () => {
    const { worker } = monday({
      clockings: [
        ['09:00', '09:00'],
        ['09:00', '10:00', { startDate: 'never' }],
      ],
    })
    expect(worker).toMatchObject({ worked_hours: 0, non_effective_hours: 0, clocking_count: 0 })
  })

  test.each([
    // The clocks went back at three.
    ['clocking', 20 / 60],
    // A report of hours with such times can only mean the next day.
    ['time_report', 23 + 20 / 60],
  ])('a %s from 02:50 to 02:10', (type, worked) => {
    const { worker } = account({
      employee: { presences: [clocking('2024-10-27 02:50', '02:10', { type })] },
      from: '2024-10-27',
      to: '2024-10-27',
    })
    expect(worker.worked_hours).toBeCloseTo(worked, 9)
  })
})
