import { beforeEach, describe, expect, test } from 'vitest'
import {
  ABSENT_ID,
  create_aggregation_template,
  increment,
  increment_contract_hours,
  increment_day_count,
  increment_hours,
  maybe_init_day,
  push_event_to_day,
  run_between_start_and_end,
  sum_aggregations,
} from './aggregation'
import { in_every_zone } from './examples/zones'
import type { HoursDetail, QuadrantAggregation, QuadrantResult, QuadrantWorker } from './types'

const KEY = '20240305'
const hours = (day_hours: number): HoursDetail => ({
  total_hours: day_hours,
  day_hours,
  night_hours: 0,
  day_festive: 0,
  night_festive: 0,
})

const new_worker = (_id: string) =>
  ({ ...create_aggregation_template(), _id, days: {} }) as unknown as QuadrantWorker

let result: QuadrantResult
let worker: QuadrantWorker

beforeEach(() => {
  const dates = { $gte: new Date(2024, 2, 4), $lte: new Date(2024, 2, 10) }
  result = {
    totals: create_aggregation_template(),
    quadrant_filter: { dates },
    workers: [],
    days: {},
  }
  worker = new_worker('w')
})

/** The four places that count a worker's day. */
const everywhere = (): QuadrantAggregation[] => [result.totals, result.days[KEY], worker, worker.days[KEY]]

describe('counting', () => {
  test('reaches the day, the worker and the run alike', () => {
    increment_hours(result, worker, KEY, 'worked_hours', 'worked_hours_detail', hours(2))
    increment_hours(result, worker, KEY, 'worked_hours', 'worked_hours_detail', hours(3))
    for (const record of everywhere()) {
      expect(record.worked_hours).toBe(5)
      expect(record.worked_hours_detail).toEqual(hours(5))
    }
  })

  test('of a frontier day stays in the worker’s own day', () => {
    increment(result, worker, KEY, 'free_count', 1, true)
    expect(worker.days[KEY]).toMatchObject({ free_count: 1, employees_id: 'w' })
    expect([worker.free_count, result.totals.free_count, result.days]).toEqual([0, 0, {}])
    // An event is the exception: it makes the day of the run.
    push_event_to_day(result, worker, KEY, { title: 'x' })
    expect(result.days[KEY].events).toHaveLength(1)
  })

  test('of days adds one for each worker', () => {
    for (const who of [worker, worker, new_worker('other')]) {
      increment_day_count(result, who, KEY, 'full_scheduled_days_count', 1)
    }
    expect(worker.full_scheduled_days_count).toBe(1)
    expect(result.totals.full_scheduled_days_count).toBe(2)
  })

  test('survives a value that is no number', () => {
    increment(result, worker, KEY, 'extra_hours', NaN)
    increment(result, worker, KEY, 'extra_hours', 2)
    for (const record of everywhere()) expect(record.extra_hours).toBe(2)
  })

  test('by project and location names what the company no longer has', () => {
    const company = { _id: 'c', projects: [{ accountProject: 12, description: 'Torre' }] }
    const event = { request_id: 'r' }
    const count = (project?: string) =>
      increment_hours(
        result,
        worker,
        KEY,
        'extra_hours',
        'extra_hours_detail',
        hours(1),
        event,
        {
          projects: { _id: project },
          locations: { location_match_out: { _id: 'gone' } },
        },
        company,
      )
    for (const project of ['12', '13', undefined]) count(project)

    for (const { projects, locations } of [result, worker]) {
      expect(projects).toMatchObject({
        12: { label: 'Torre', extra_hours: 1, events: [event], days: { [KEY]: { extra_hours: 1 } } },
        13: { label: 'PROYECTO BORRADO' },
        [ABSENT_ID]: { label: 'Sin proyecto' },
      })
      expect(locations).toMatchObject({ gone: { label: 'LOCALIZACIÓN BORRADA', extra_hours: 3 } })
    }
  })
})

test.each([
  ['20240305', { year: { regular: 1830 } }, { year: { regular: 5 } }], // 366 days
  ['20230305', { year: { regular: 1825 } }, { year: { regular: 5 } }],
  ['20230305', { week: { regular: 35, extra: 7 } }, { week: { regular: 5, extra: 1 } }],
])('a day of %s has its share of the hours by contract', (key, figures, share) => {
  increment_contract_hours(result, worker, key, figures, true)
  expect(worker.contract_hours).toEqual({ day: {}, week: {}, year: {} })
  increment_contract_hours(result, worker, key, figures)
  expect(worker.contract_hours).toMatchObject(share)
})

in_every_zone(() => {
  test('walks calendar days, whatever the time, and leaves out those without a contract', () => {
    const visited = (start: string, end: string) => {
      const keys: string[] = []
      run_between_start_and_end(result, worker, new Date(start), new Date(end), (key) => keys.push(key))
      return keys
    }
    maybe_init_day(undefined, worker, '20240331')
    worker.days['20240331'].no_contract = true
    expect(visited('2024-03-30T23:00', '2024-04-01T01:00')).toEqual(['20240330', '20240401'])
    expect(visited('2024-03-05T20:00', '2024-03-05T08:00')).toEqual(['20240305'])
    expect(visited('2024-03-05T20:00', '2024-03-04T21:00')).toEqual([])
    expect(visited('2024-03-05T20:00', 'never')).toEqual([])
  })
})

describe('a sum', () => {
  const record = (fields: Partial<QuadrantAggregation>) => ({ ...create_aggregation_template(), ...fields })

  test('adds counters, details and codes, and lists each record once', () => {
    const shift = { type: 'shift', day: { _id: 's' } } as const
    const source = record({
      worked_hours: 3,
      worked_hours_detail: hours(3),
      schedule_codes: { A: 2, B: 1 },
      events: [{ request_id: 'r' }, { request_id: 'r' }],
      schedules: [shift, { ...shift }, { type: 'shift' }, { type: 'shift' }],
      contract_hours: { week: { regular: 5 } },
      all_break_hours: 1,
    })
    const target = record({ worked_hours: 2, worked_hours_detail: hours(2), schedule_codes: { A: 1 } })
    for (let i = 0; i < 2; i++) sum_aggregations(target, source)

    expect(target).toMatchObject({
      worked_hours: 8,
      worked_hours_detail: hours(8),
      schedule_codes: { A: 5, B: 2 },
      contract_hours: { week: { regular: 10 } },
    })
    expect(target.events).toHaveLength(1)
    expect(target.schedules).toHaveLength(5) // the known one once, those without identity every time
    expect(target).not.toHaveProperty('all_break_hours')
  })

  test('takes over the days that it lacks', () => {
    const day = record({ worked_hours: 1 })
    const target = record({ days: { 20240304: record({ worked_hours: 2 }) } })
    sum_aggregations(target, record({ days: { 20240304: day, 20240305: day } }), true)
    expect(target.days?.['20240304'].worked_hours).toBe(3)
    expect(target.days?.['20240305']).toBe(day)
  })
})
