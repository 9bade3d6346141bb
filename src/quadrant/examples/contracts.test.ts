import { expect, test } from 'vitest'
import type { ScheduleBreak } from '../types'
import { account, at, by_day, clocking, schedule, time } from './office'
import { in_every_zone } from './zones'

const full_day = () => schedule({ start: time('09:00'), end: time('17:00') })

in_every_zone(() => {
  test('half a working day, for who has reduced it', () => {
    const { worker } = account({
      company: { schedules: [full_day()] },
      employee: {
        sequences: [{ _id: 'half', schedule_id: 'schedule', overwrite: true, percentage_reduction: 50 }],
        contract_hours: [{ contract_hours: { week: { regular: 20 } } }],
      },
      from: '2024-03-04',
      to: '2024-03-10',
    })
    expect(by_day(worker.days, 'scheduled_hours')).toEqual([4, 4, 4, 4, 4, 0, 0])
    expect(worker.reductions).toEqual({ 50: 7 })
    expect(worker.contract_hours.week?.regular).toBeCloseTo(20, 9)
  })

  test('a contract that begins on Wednesday and one that ends on Thursday', () => {
    const hired = account({
      company: { schedules: [full_day()] },
      employee: { contract_data: { startDate: at('2024-03-06') } },
      from: '2024-03-04',
      to: '2024-03-10',
    })
    expect(Object.keys(hired.worker.days)).toEqual([
      '20240306',
      '20240307',
      '20240308',
      '20240309',
      '20240310',
    ])
    expect(hired.worker).toMatchObject({ scheduled_hours: 24, start_contract: 1, end_contract: 0 })

    const gone = account({
      company: { schedules: [full_day()] },
      employee: { contract_data: { endDate: at('2024-03-31') }, ceaseDate: at('2024-03-07') },
      from: '2024-03-04',
      to: '2024-03-10',
    })
    expect(gone.worker).toMatchObject({ scheduled_hours: 32, start_contract: 0, end_contract: 1 })
  })

  test('nothing is owed between two employments', () => {
    const { worker } = account({
      company: { schedules: [full_day()] },
      employee: {
        employment_periods: [
          { startDate: at('2020-01-01'), endDate: at('2024-03-04') },
          { startDate: at('2024-03-07') },
        ],
        contract_hours: [{ contract_hours: { day: { regular: 8 } } }],
      },
      from: '2024-03-04',
      to: '2024-03-10',
    })
    expect(by_day(worker.days, 'scheduled_hours')).toEqual([8, 0, 0, 8, 8, 0, 0])
    expect(worker.contract_hours.day?.regular).toBe(5 * 8)
  })

  // From 8 to 15 with half an hour for a break that is taken without clocking out: 6.5 hours are owed.
  test.each([
    ['the whole day', '15:00', 6.5], // 7 clocked, less the whole break
    ['half the day', '11:30', 3.25], // 3.5 of 7 clocked: half the break comes off
  ])('the break comes off as far as the day was worked: %s', (_, until, worked) => {
    const unclocked: ScheduleBreak = { duration: 30, omit_break: true }
    const { worker } = account({
      company: { schedules: [schedule({ start: time('08:00'), end: time('15:00'), breaks: [unclocked] })] },
      employee: { presences: [clocking('2024-03-04 08:00', until)] },
      from: '2024-03-04',
      to: '2024-03-04',
    })
    expect(worker.scheduled_hours).toBe(6.5)
    expect(worker.worked_hours).toBeCloseTo(worked, 9)
    expect(worker.worked_hours_detail.day_hours).toBeCloseTo(worked, 9)
    expect(worker.measured_overtime_hours).toBeCloseTo(worked - 6.5, 9)
  })

  test('a break that counts as work is paid though it was clocked', () => {
    const paid: ScheduleBreak = { duration: 30, add_break: true }
    const { worker } = account({
      company: {
        schedules: [schedule({ start: time('08:00'), end: time('15:00'), breaks: [paid] })],
        parametrization: { substract_full_breaks: true },
      },
      employee: { presences: [clocking('2024-03-04 08:00', '11:00'), clocking('2024-03-04 11:30', '15:00')] },
      from: '2024-03-04',
      to: '2024-03-04',
    })
    // 3 + 3.5 hours clocked and half an hour of break.
    expect(worker).toMatchObject({ scheduled_hours: 7, worked_hours: 7, measured_overtime_hours: 0 })
  })
})
