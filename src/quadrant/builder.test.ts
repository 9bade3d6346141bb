import { expect, test } from 'vitest'
import { clone } from '../core/dates'
import { account, at, clocking, schedule, time } from './examples/office'
import { in_every_zone } from './examples/zones'
import { build } from './builder'
import type { QuadrantCompany, QuadrantEmployee } from './types'

const office_hours = () => schedule({ start: time('09:00'), end: time('17:00') })
const monday_and_tuesday = { from: '2024-03-04', to: '2024-03-05' }

in_every_zone(() => {
  test('holidays beside the window work on its edges and are not shown', () => {
    const holiday = (day: string, title = day) => ({ start: at(day), title })
    const days = ['2024-03-02', '2024-03-03', '2024-03-04', '2024-03-06', '2024-03-07'].map((day) =>
      holiday(day),
    )
    const { worker, result } = account({
      company: {
        calendars: [
          {
            _id: 'calendar',
            name: 'C',
            years: [{ year: 2024, bankingHolidays: [...days, holiday('2024-03-04', 'Fair')] }],
          },
        ],
      },
      ...monday_and_tuesday,
    })
    const { all_banking_holidays = [] } = worker.calendar_n_contract.calendar ?? {}
    expect(all_banking_holidays.map(({ title }) => title)).toEqual(['2024-03-04', 'Fair'])
    expect(all_banking_holidays[0]).not.toHaveProperty('frontier')
    expect(worker.days['20240304'].festive).toBe('Fair')
    expect(result.totals.festive_count).toBe(1)
  })

  test('the window is whole days, whatever the time of its bounds', () => {
    const dates = { $gte: at('2024-03-04 15:30'), $lte: at('2024-03-05 08:00') }
    const filter = { dates }
    const { quadrant_filter, workers, totals } = build(undefined, { _id: 'c' }, filter, [])
    expect(quadrant_filter.dates.$gte).toEqual(at('2024-03-04'))
    expect(quadrant_filter.dates.$lte.getTime()).toBe(at('2024-03-06').getTime() - 1)
    expect(quadrant_filter.types).toMatchObject({ vacation: false, presence: false })
    expect(filter).toEqual({ dates })
    expect([workers, totals.worker_count]).toEqual([[], 0])
  })
})

test('the records of the caller stay as they were, unless he says otherwise', () => {
  const employee: QuadrantEmployee = {
    _id: 'e',
    companies_id: 'c',
    presences: [clocking('2024-03-04 09:00', '11:00')],
  }
  const company: QuadrantCompany = { _id: 'c', default_schedule_id: 'schedule', schedules: [office_hours()] }
  const before = clone({ employee, company })
  const dates = { $gte: at('2024-03-04'), $lte: at('2024-03-05') }
  const kept = build(employee, company, { dates }, [])
  expect({ employee, company }).toEqual(before)

  const { startDate } = employee.presences![0]
  const changed = build(employee, company, { dates }, [], true)
  expect(employee.presences![0].startDate).not.toEqual(startDate)
  expect(changed.totals.worked_hours).toBe(kept.totals.worked_hours)
})

test('listed requests are left out, the others stay', () => {
  const { result } = account({
    employee: { presences: [clocking('2024-03-04 09:00', '11:00'), clocking('2024-03-05 09:00', '10:00')] },
    filter: { objects: ['clocking 2024-03-04 09:00'] },
    ...monday_and_tuesday,
  })
  expect(result.totals).toMatchObject({ worked_hours: 1, clocking_count: 1 })
})

// The first employment began on 1 January 2020; the window is Monday and Tuesday.
test.each([
  ['a contract from the first day', { contract_data: { startDate: at('2024-03-04') } }, 1, 2],
  [
    '… who clocks since before',
    { contract_data: { startDate: at('2024-03-04') }, startClockingFrom: at('2024-01-01') },
    0,
    2,
  ],
  ['who clocks since Tuesday', { startClockingFrom: at('2024-03-05') }, 0, 1],
])('%s', (_, employee, started, days) => {
  const { worker } = account({ company: { schedules: [office_hours()] }, employee, ...monday_and_tuesday })
  expect(worker).toMatchObject({ start_contract: started, full_scheduled_count: days })
})
