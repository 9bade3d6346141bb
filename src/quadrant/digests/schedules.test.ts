import { expect, test } from 'vitest'
import { account, at, by_day, schedule, time, working_week } from '../examples/office'
import { in_every_zone } from '../examples/zones'
import type { EmployeeShift } from '../types'

const office_hours = () => schedule({ start: time('09:00'), end: time('17:00') })

in_every_zone(() => {
  test('summer hours begin in the middle of a week, every year', () => {
    const summer = { start: at('2020-07-03'), end: at('2020-08-31') }
    const { worker } = account({
      company: {
        schedules: [
          {
            ...office_hours(),
            descriptors: [
              ...office_hours().descriptors,
              { ...summer, days: working_week({ start: time('08:00'), end: time('15:00') }) },
              {
                ...summer,
                days: working_week({ start: time('01:00'), end: time('02:00') }),
                deleteDate: at('2020-01-01'),
              },
            ],
          },
        ],
      },
      // Monday 1 to Sunday 7 July 2024.
      from: '2024-07-01',
      to: '2024-07-07',
    })
    expect(by_day(worker.days, 'scheduled_hours')).toEqual([8, 8, 7, 7, 7, 0, 0])
    expect(worker.schedules).toHaveLength(1)
  })

  // Monday 4 to Sunday 10 March 2024, in an office that opens for 8 hours from Monday to Friday.
  test.each<[string, Partial<EmployeeShift>, number[]]>([
    // 10 hours on Tuesday; it still lasts when Wednesday begins, so that day is taken too.
    ['an overwriting shift until midnight', { overwrite: true }, [8, 10, 0, 8, 8, 0, 0]],
    ['a shift beside the regular hours', {}, [8, 18, 8, 8, 8, 0, 0]],
    ['a shift that only cancels a sequence', { negates_sequence: 'other' }, [8, 8, 8, 8, 8, 0, 0]],
    ['a shift without an end', { overwrite: true, end: undefined }, [8, 8, 8, 8, 8, 0, 0]],
    [
      'a shift whose dates are no dates',
      { start: 'soon' as never, end: 'later' as never },
      [8, 8, 8, 8, 8, 0, 0],
    ],
  ])('%s', (_, shift, hours) => {
    const { worker } = account({
      company: { schedules: [office_hours()] },
      employee: {
        shifts: [{ _id: 'shift', start: at('2024-03-05 14:00'), end: at('2024-03-06 00:00'), ...shift }],
      },
      from: '2024-03-04',
      to: '2024-03-10',
    })
    expect(by_day(worker.days, 'scheduled_hours')).toEqual(hours)
  })

  test('an overwriting sequence takes the whole day on which it begins', () => {
    const mornings = { ...schedule({ start: time('09:00'), end: time('13:00') }), _id: 'mornings' }
    const { worker } = account({
      company: { schedules: [office_hours(), mornings] },
      employee: {
        sequences: [{ _id: 'own', schedule_id: 'mornings', overwrite: true, start: at('2024-03-06 09:00') }],
      },
      from: '2024-03-04',
      to: '2024-03-10',
    })
    expect(by_day(worker.days, 'scheduled_hours')).toEqual([8, 8, 4, 4, 4, 0, 0])
  })

  test('a schedule without descriptors leaves the days empty', () => {
    const { worker } = account({
      company: { schedules: [{ _id: 'schedule' }] },
      from: '2024-03-04',
      to: '2024-03-10',
    })
    expect(worker).toMatchObject({ scheduled_hours: 0, schedules: [] })
  })

  test('a shift of extra hours is overtime, not scheduled time', () => {
    const { worker, result } = account({
      employee: {
        shifts: [
          {
            _id: 'extra',
            start: at('2024-03-05 20:00'),
            end: at('2024-03-05 23:00'),
            extra_hours_shift: true,
          },
        ],
      },
      from: '2024-03-04',
      to: '2024-03-10',
    })
    // From 22 on it is night.
    const hours = { total_hours: 3, day_hours: 2, night_hours: 1 }
    expect(worker).toMatchObject({ scheduled_hours: 0, full_scheduled_hours: 0, extra_hours_detail: hours })
    expect(result.days['20240305'].events).toMatchObject([
      { request_type: 'overtime', employees_id: 'employee' },
    ])
  })

  test('what leaves and days off do to shifts', () => {
    const shift = (day: string, more?: Partial<EmployeeShift>) => {
      const [start, end] = [at(`${day} 09:00`), at(`${day} 14:00`)]
      return { _id: day, start, end, code: 'M', ...more }
    }
    const { worker } = account({
      employee: {
        shifts: [
          shift('2024-03-04'),
          shift('2024-03-05'), // ill
          shift('2024-03-09', { dont_work_freedays: true }),
          shift('2024-03-10'), // works on Sunday
        ],
        deleted_shifts: [shift('2024-03-05'), shift('2024-03-06', { swap_id: 'swap' })],
        absences: [{ request_type: 'sickness', startDate: at('2024-03-05'), endDate: at('2024-03-05') }],
      },
      from: '2024-03-04',
      to: '2024-03-10',
    })
    expect(by_day(worker.days, 'scheduled_hours')).toEqual([5, 0, 0, 0, 0, 0, 5])
    // The day of illness was planned as well.
    expect(by_day(worker.days, 'full_scheduled_hours')).toEqual([5, 5, 0, 0, 0, 0, 5])
    expect(worker.schedule_codes).toEqual({ M: 2 })
    expect(worker.days['20240305'].deleted_schedules).toEqual([])
    expect(worker.days['20240306'].deleted_schedules).toMatchObject([{ swap_id: 'swap' }])
  })
})
