import { expect, test } from 'vitest'
import { account, at, by_day, clocking, schedule, time } from './examples/office'
import { in_every_zone } from './examples/zones'
import type { QuadrantFilter, VacationPolicy } from './types'

const office_hours = () => schedule({ start: time('09:00'), end: time('17:00') })

function grouped(group_by: QuadrantFilter['group_by'], more: Partial<Parameters<typeof account>[0]> = {}) {
  return account({ filter: { group_by }, from: '2024-03-04', to: '2024-03-17', ...more })
}

const presences = [
  clocking('2024-03-10 10:00', '12:00', { project: 'A' }), // a Sunday
  clocking('2024-03-11 09:00', '13:00', { project: 'B' }),
  clocking('2024-03-12 09:00', '10:00'),
]

test('weeks begin on Monday', () => {
  const { result, worker } = grouped({ time: 'week' }, { employee: { presences } })
  expect(by_day({ 20240304: result.period!['20240304'] }, 'worked_hours')).toEqual([2])
  expect(worker.period!['20240311']).toMatchObject({
    worked_hours: 5,
    clocking_count: 2,
    employees_id: 'employee',
  })
  expect(result.dimension_array).toEqual([])
})

in_every_zone(() => {
  test.each<[VacationPolicy, Record<string, unknown>, number]>([
    // 20 days of 8 hours, less a month's share of 22 days and of 16 hours.
    [{ days_count: 22 }, {}, 168 - (22 * 8) / 12 - 16 / 12],
    // 30 natural days are 30 × 5/7 working days; 37.5 hours a week are 7.5 a day.
    [
      { days_count: 30, is_natural: true },
      { working_period_hours: 37.5, working_period_unit: 'week' },
      168 - ((30 * 5) / 7 / 12) * 7.5 - 16 / 12,
    ],
  ])('the net hours of a month: %o', (policy, contract_data, net) => {
    const { worker } = grouped(
      { time: 'month' },
      {
        company: {
          schedules: [office_hours()],
          vacation_contract_data: [{ _id: 'vacation', freeDays: ['Saturday', 'Sunday'], ...policy }],
          default_personal_matters_id: 'matters',
          parametrization: {
            personal_matters: [
              {
                _id: 'matters',
                // A bare day is that day everywhere.
                years: [{ year: '2024-01-01', personal_matters: [{ hours: 16 }] }],
              },
            ],
          },
        },
        employee: { contract_data },
        from: '2024-03-01',
        to: '2024-03-31',
      },
    )
    expect(worker.period!['20240301']).toMatchObject({ full_scheduled_hours: 168 })
    expect(worker.period!['20240301'].net_full_scheduled_hours).toBeCloseTo(net, 9)
  })
})

test('a year brings in the overtime of the year before', () => {
  const employee = { presences, quadrant_balances: { 20230101: { measured_overtime_hours: 10 } } }
  const { worker } = grouped({ time: 'year' }, { employee, from: '2024-01-01', to: '2024-12-31' })
  expect(worker.period!['20240101']).toMatchObject({
    measured_overtime_hours: 17,
    original_measured_overtime_hours: 7,
  })
  expect(worker.measured_overtime_hours).toBe(17)
})

test('a half year at half time takes its part of the vacation and of the personal matters', () => {
  const { worker } = grouped(
    { time: 'year' },
    {
      company: {
        schedules: [office_hours()],
        default_personal_matters_id: 'matters',
        parametrization: {
          personal_matters: [
            {
              _id: 'matters',
              fractionable: true,
              years: [{ year: at('2023-01-01'), personal_matters: [{ hours: 16 }] }],
            },
          ],
        },
      },
      employee: {
        contract_data: { startDate: at('2023-07-03') },
        sequences: [{ _id: 'half', schedule_id: 'schedule', overwrite: true, percentage_reduction: 50 }],
      },
      from: '2023-01-01',
      to: '2023-12-31',
    },
  )
  // Monday 3 July to Sunday 31 December 2023: 26 weeks, 182 days, 130 working days of 4 hours.
  const vacation = 22 * (182 / 365) * 4
  const personal = 16 * ((182 * 0.5) / 365)
  expect(worker.full_scheduled_hours).toBe(520)
  expect(worker.net_full_scheduled_hours).toBeCloseTo(520 - vacation - personal, 9)
})

test('by project, and by project and week', () => {
  const company = { projects: [{ accountProject: 'A', description: 'Tower' }] }
  const { result } = grouped({ dimension: 'projects' }, { company, employee: { presences } })
  expect(result.dimension_array).toMatchObject([
    { _id: 'A', label: 'Tower', worked_hours: 2 },
    { _id: 'B', label: 'PROYECTO BORRADO', worked_hours: 4 },
    { _id: '_none', label: 'Sin proyecto', worked_hours: 1 },
  ])
  expect(by_day(result.days, 'worked_hours')).toEqual([2, 4, 1])

  const weekly = grouped({ dimension: 'projects', time: 'week' }, { company, employee: { presences } }).result
  expect(weekly.dimension!.B.period!['20240311'].worked_hours).toBe(4)
  expect(weekly.period!['20240311'].worked_hours).toBe(5)
})

test('a project may have the name of something that every object has', () => {
  const names = ['__proto__', 'constructor', 'toString']
  const own = names.map((project) => ({ ...presences[0], _id: project, project }))
  for (const time of [undefined, 'week'] as const) {
    const { result } = grouped({ dimension: 'projects', time }, { employee: { presences: own } })
    expect(result.dimension_array?.map(({ _id, worked_hours }) => [_id, worked_hours])).toEqual(
      names.map((name) => [name, 2]),
    )
  }
})

test('by team: who is in two counts twice, who is in none shown counts apart', () => {
  const teams = ['X', 'Y'].map((_id) => ({ _id, name: _id, last_involved_employees_id: ['employee'] }))
  const by_team = (hidden: Record<string, boolean>) =>
    account({
      company: { teams },
      employee: { presences },
      filter: { group_by: { dimension: 'teams' }, teams: hidden },
      from: '2024-03-11',
      to: '2024-03-11',
    }).result
  expect(by_team({}).dimension_array).toMatchObject([{ worked_hours: 4 }, { worked_hours: 4 }])
  expect(by_team({}).days['20240311'].worked_hours).toBe(8)
  expect(by_team({ X: true, Y: true }).dimension_array).toMatchObject([
    { label: 'Sin equipo', worked_hours: 4 },
  ])
})

test('days and employees are how an account comes', () => {
  const { result } = grouped({ time: 'day', dimension: 'employees' }, { employee: { presences } })
  expect(result.quadrant_filter.group_by).toEqual({})
  expect(result).not.toHaveProperty('period')
  expect(() => grouped({ time: 'decade' as 'year' })).toThrow('Bad group by time: decade')
  expect(() => grouped({ dimension: 'moods' as 'teams' })).toThrow('unsupported dimension: moods')
})
