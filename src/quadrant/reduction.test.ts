/*
 * Builds small accounts from the office example and checks what is done with them afterwards.
 * Accounts of several groups are merged, ids in a backend account are exchanged for their records,
 * and shifts without a holder are gathered by company. The cases keep to one week, from Monday 4
 * to Sunday 10 March 2024, so the expected sums can be worked out by hand.
 */
import { expect, test, vi } from 'vitest'
import { account, at, clocking, time } from './examples/office'
import { build_quadrant } from './index'
import type { EmployeeShift, QuadrantFilter, QuadrantResult } from './types'

const week = { from: '2024-03-04', to: '2024-03-10' }
/**
 * Each account holds one employee with a single clocking of two hours.
 */
const one = (lastName: string, day: string) =>
  account({ employee: { lastName, presences: [clocking(`${day} 09:00`, '11:00')] }, ...week }).result
const filter: QuadrantFilter = { dates: { $gte: at('2024-03-04'), $lte: at('2024-03-10') } }

test('accounts of several groups become one', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // The null part is passed over, and Vidal is given first to show that the merged workers are
  // ordered by name.
  const parts = [one('Vidal', '2024-03-05'), null, one('Alba', '2024-03-06')]
  const reduced = build_quadrant.reduce(parts, filter, true)!
  expect(reduced.workers.map((worker) => worker.employee_full_name)).toEqual(['Ana Alba', 'Ana Vidal'])
  // Two hours from each employee make 4, and Saturday and Sunday free for both make 4 free days.
  expect(reduced.totals).toMatchObject({ worked_hours: 4, free_count: 4 })
  expect(reduced.days['20240305'].worked_hours).toBe(2)
  expect(reduced.days['20240309'].free_count).toBe(2)

  const [alone, other] = [one('Vidal', '2024-03-05'), one('Alba', '2024-03-06')]
  // A single account comes back as the same object, not as a copy.
  expect(build_quadrant.reduce([alone], filter)).toBe(alone)
  // Without the third argument the days stay empty, while the totals are still summed.
  expect(build_quadrant.reduce([alone, other], filter)).toMatchObject({
    days: {},
    totals: { worked_hours: 4 },
  })
  expect(build_quadrant.reduce([null], filter)).toBeNull()
  // What is not a list is handed back unchanged.
  expect(build_quadrant.reduce('nothing', filter)).toBe('nothing')
})

test('accounts by project count each project once', () => {
  const by_project = () =>
    account({
      employee: { presences: [clocking('2024-03-05 09:00', '11:00', { project: 'A' })] },
      filter: { group_by: { dimension: 'projects' } },
      ...week,
    }).result
  const group_by: QuadrantFilter['group_by'] = { dimension: 'projects' }
  const parts = [by_project(), by_project(), by_project()]
  const { dimension_array } = build_quadrant.reduce(parts, { ...filter, group_by }, true)!
  // Three accounts of two hours each make 6, both for the project and for its day, in one row
  // instead of three.
  expect(dimension_array).toMatchObject([
    { _id: 'A', worked_hours: 6, days: { 20240305: { worked_hours: 6 } } },
  ])
})

test('an account from the backend gets its records back', () => {
  const event = { request_id: 'r', title: 'Fichaje' }
  // The id 'lost' has no entry in the map and must become null in its place, while a warning's
  // name turns into an object with that type.
  const day = { events: ['r', 'lost'], warnings: ['late_to_work'] }
  const ref_map = { events: { r: event }, warnings: {}, schedules: {} }
  // The worker's day is a separate object, since days are resolved both at the top and under each
  // worker.
  const result = { ref_map, days: { 20240304: day }, workers: [{ days: { 20240304: { ...day } } }] }
  const plain = build_quadrant.ref(result as unknown as QuadrantResult)
  const expected = { events: [event, null], warnings: [{ type: 'late_to_work' }] }
  expect(plain).toEqual({ days: { 20240304: expected }, workers: [{ days: { 20240304: expected } }] })
  // The map is gone after the first pass, and an account without one is returned as it is, so a
  // second call changes nothing.
  expect(build_quadrant.ref(plain)).toBe(plain)
})

test('the shifts that nobody holds', () => {
  const shift = (_id: string, day: string, more: Partial<EmployeeShift> = {}): EmployeeShift => ({
    _id,
    start: at(`${day} 09:00`),
    end: at(`${day} 17:00`),
    ...more,
  })
  const pause = { start: time('13:00'), duration: 60, omit_break: true }
  // Only the first three count: two days of one shift and one on call. The others negate a
  // sequence, lie at south or fall after the week.
  const shifts = [
    shift('a', '2024-03-04', { code: 'M', breaks: [pause], location: 'north' }),
    shift('a', '2024-03-05', { code: 'M', location: 'north' }),
    shift('b', '2024-03-05', { availability: true, description: 'On call', location: 'north' }),
    shift('c', '2024-03-05', { negates_sequence: 's', location: 'north' }),
    shift('d', '2024-03-06', { location: 'south' }),
    shift('e', '2024-03-20', { location: 'north' }),
  ]
  const deleted_shifts = [shift('f', '2024-03-07', { location: 'north' })]
  // A location set to true is left out of the result, so south is always excluded here and the
  // argument decides about north.
  const unassigned = (location: boolean) =>
    account({
      company: { shifts, deleted_shifts },
      filter: { locations: { south: true, north: location } },
      ...week,
    }).result.no_workers

  const [company] = unassigned(false)!
  // Shift a stands on two days but is listed once, and without a description it gets a general
  // name.
  expect(company.schedules.map(({ _id, name }) => [_id, name])).toEqual([
    ['a', 'Turno'],
    ['b', 'On call'],
  ])
  // Seven hours and eight; being on call adds next to nothing.
  expect(company.scheduled_hours).toBeCloseTo(15, 9)
  // The pause of 60 minutes gives the one hour of break, and code M is counted on both days of
  // shift a.
  expect(company).toMatchObject({ omit_break_hours: 1, schedule_codes: { M: 2 }, companies_id: 'company' })
  expect(company.days!['20240305'].schedules).toHaveLength(2)
  // The deleted shift is kept on its day but adds no hours.
  expect(company.days!['20240307']).toMatchObject({ scheduled_hours: 0, deleted_schedules: [{ _id: 'f' }] })
  // With both locations excluded no shift is left, and the company does not appear at all.
  expect(unassigned(true)).toEqual([])
})
