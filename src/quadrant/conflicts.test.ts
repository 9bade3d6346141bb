import { afterEach, expect, test } from 'vitest'
import { account, at, time } from './examples/office'
import type { EmployeeShift, QuadrantEmployee, QuadrantFilter } from './types'

const usual_zone = process.env.TZ
afterEach(() => void (process.env.TZ = usual_zone))

const shift = (start: string, end: string, more: Partial<EmployeeShift> = {}): EmployeeShift => ({
  _id: start,
  start: at(`2034-03-06 ${start}`),
  end: at(`2034-03-06 ${end}`),
  ...more,
})

/** The conflicts of a day to come, on which nothing else can be wrong yet. */
function conflicts(employee: Partial<QuadrantEmployee>, transform_mode?: QuadrantFilter['transform_mode']) {
  const { worker } = account({ employee, filter: { transform_mode }, from: '2034-03-06', to: '2034-03-06' })
  return worker.warnings.map(({ type, sid }) => (sid ? `${type} ${sid}` : type))
}

const vacation = { request_type: 'vacation', startDate: at('2034-03-06'), endDate: at('2034-03-06') }

test('a shift during a leave', () => {
  expect(conflicts({ shifts: [shift('08:00', '12:00')], absences: [vacation] })).toEqual([
    'schedule_on_vacation',
  ])
})

test.each([
  ['11:00', ['schedule_on_schedule']],
  ['12:00', []],
])('a second shift from %s', (start, expected) => {
  expect(conflicts({ shifts: [shift('08:00', '12:00'), shift(start, '16:00')] })).toEqual(expected)
})

// A shift of 100 minutes, of which so many fall into hours that the employee ruled out. Such hours are read in UTC.
test.each([
  [['08:50'], ['schedule_on_unavailability 08:00']],
  [['08:49'], []],
  [['08:30', '08:30'], ['schedule_on_unavailability 08:00']],
])('unavailable until %s', (ends, expected) => {
  process.env.TZ = 'UTC'
  const unavailabilities = ends.map((end) => ({
    unavailabilities: { repeatDays: { L: true }, start_time: time('07:00'), end_time: time(end) },
  }))
  expect(conflicts({ shifts: [shift('08:00', '09:40')], unavailabilities })).toEqual(expected)
})

test('whether somebody may take a free shift', () => {
  const wanted = shift('08:00', '12:00', { position: 'cook', location: 'north', skills: ['knife', 'oven'] })
  const employee = {
    shifts: [wanted],
    positions: [{ positions: ['waiter'] }],
    skills: [{ skills: ['knife'] }],
  }
  expect(conflicts(employee)).toEqual([])
  expect(conflicts(employee, 'free_shifts')).toEqual([
    'invalid_position 08:00',
    'invalid_location 08:00',
    'invalid_skills 08:00',
  ])
  const fit = {
    positions: [{ positions: ['cook'] }],
    locations: [{ locations: ['north'] }],
    skills: [{ skills: ['oven', 'knife'] }],
  }
  expect(conflicts({ shifts: [wanted], ...fit }, 'free_shifts')).toEqual([])
})
