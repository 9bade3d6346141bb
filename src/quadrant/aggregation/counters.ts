/*
 * Adds amounts, hour details and tallies to the records of a run side by side: the run's totals,
 * the run's day, the worker and the worker's day. Amounts go through `increment`, and hours build
 * on it, adding their breakdown, the share of a schedule and the buckets of a project or location.
 * Days are made on the way, so callers need not prepare them. A frontier day reaches the worker's
 * own day and nothing else. Contract hours are the exception: they are summed on the worker alone.
 */
import type {
  ContractHours,
  ContractHoursKinds,
  CounterName,
  DetailName,
  HoursDetail,
  LocationMatch,
  QuadrantAggregation,
  QuadrantCompany,
  QuadrantEvent,
  QuadrantResult,
  QuadrantWorker,
} from '../types'
import { add, add_hours, count_one } from './add'
import { count_in_bucket, location_bucket, project_bucket } from './buckets'
import { maybe_init_day } from './days'
import { aggregate_hours } from './hoursDetail'

/** The records that count a worker's day; a frontier day counts in his own day only. */
function records_of(
  result: QuadrantResult,
  worker: QuadrantWorker,
  key: string,
  frontier: boolean,
): QuadrantAggregation[] {
  // The days have to exist before they are looked up below. For a frontier day the run's day may
  // be absent, which is why only the worker's day is returned then.
  maybe_init_day(result, worker, key, frontier)
  const day = worker.days[key]
  return frontier ? [day] : [result.totals, result.days[key], worker, day]
}

/**
 * Adds one value to all four records, so that the totals stay the sum of the days: 8 hours raise
 * each of them by 8. With `frontier` only the worker's day rises.
 */
export function increment(
  result: QuadrantResult,
  worker: QuadrantWorker,
  key: string,
  counter: CounterName,
  value: number,
  frontier = false,
): void {
  maybe_init_day(result, worker, key, frontier)
  add(worker.days[key], counter, value)
  if (frontier) return
  add(result.days[key], counter, value)
  add(result.totals, counter, value)
  add(worker, counter, value)
}

/** Counts at most once for each worker and day. */
export function increment_day_count(
  result: QuadrantResult,
  worker: QuadrantWorker,
  key: string,
  counter: CounterName,
  value: number,
  frontier = false,
): void {
  maybe_init_day(result, worker, key, frontier)
  const day = worker.days[key] as unknown as Record<string, number | undefined>
  // A counter that is missing or still 0 counts as not yet counted, so a call with value 0 leaves
  // the day open for a later one.
  if (!day[counter]) increment(result, worker, key, counter, value, frontier)
}

/** Where hours were spent; they are then counted there as overtime too. */
export interface HoursSource {
  projects?: { _id?: string | number | null }
  locations?: { location_match_in?: LocationMatch; location_match_out?: LocationMatch }
}

export function increment_hours(
  result: QuadrantResult,
  worker: QuadrantWorker,
  key: string,
  counter: CounterName,
  detail: DetailName,
  hours: HoursDetail,
  event?: QuadrantEvent,
  source?: HoursSource,
  company?: QuadrantCompany,
  frontier = false,
  schedule_id?: string,
): void {
  // Has to run first: it makes the days that the lines below read. The counter takes only the
  // total, the detail takes the whole breakdown.
  increment(result, worker, key, counter, hours.total_hours, frontier)
  add_hours(worker.days[key], detail, hours)
  if (!frontier) {
    add_hours(result.days[key], detail, hours)
    add_hours(result.totals, detail, hours)
    add_hours(worker, detail, hours)
  }
  // The split by schedule is kept on the worker's day only, for frontier days too.
  // `aggregate_hours` returns a new object, so the caller's `hours` is not stored here.
  if (schedule_id) {
    const by_schedule = ((worker.days[key].schedule_detail ??= {})[schedule_id] ??= {})
    by_schedule[detail] = aggregate_hours(by_schedule[detail], hours)
  }
  if (frontier || !source) return

  // Whatever the counter is, the buckets get the total as `extra_hours`. A total of 0 adds no
  // hours, but the event is still listed there.
  const entry = { key, extra_hours: hours.total_hours, event }
  // A source without an `_id` still counts, in the bucket for what has no project.
  if (source.projects) {
    const bucket = project_bucket(company, source.projects._id)
    count_in_bucket('projects', result, worker, bucket, entry)
  }
  if (source.locations) {
    const { location_match_in, location_match_out } = source.locations
    const bucket = location_bucket(company, location_match_in, location_match_out)
    count_in_bucket('locations', result, worker, bucket, entry)
  }
}

export function increment_count_schedule_codes(
  result: QuadrantResult,
  worker: QuadrantWorker,
  key: string,
  code: string,
  frontier = false,
): void {
  for (const record of records_of(result, worker, key, frontier)) count_one(record, 'schedule_codes', code)
}

export function increment_reduction(
  result: QuadrantResult,
  worker: QuadrantWorker,
  key: string,
  percentage: number | string,
  frontier = false,
): void {
  // Percentages become property names, so 50 and "50" are counted together.
  for (const record of records_of(result, worker, key, frontier)) count_one(record, 'reductions', percentage)
}

const CONTRACT_PERIODS = ['day', 'week', 'year'] as const
const CONTRACT_KINDS = ['regular', 'additional', 'extra'] as const

/** Adds one day's share of the hours by contract. */
export function increment_contract_hours(
  _result: QuadrantResult,
  worker: QuadrantWorker,
  key: string,
  figures?: ContractHours | null,
  frontier = false,
): void {
  if (!figures) return
  const year = Number(key.slice(0, 4))
  // Figures are per period and are spread evenly over its days: 40 hours a week add 40 / 7, about
  // 5.71, for each day counted.
  const days = { day: 1, week: 7, year: is_leap_year(year) ? 366 : 365 }
  // Without a `day` part, as in the shared frozen NO_COUNTS, the worker gets an object of its own
  // before anything is added. This happens for a frontier day too, though no hours follow.
  if (!worker.contract_hours?.day) worker.contract_hours = { day: {}, week: {}, year: {} }
  if (frontier) return
  for (const period of CONTRACT_PERIODS) {
    const total = worker.contract_hours[period] as ContractHoursKinds
    for (const kind of CONTRACT_KINDS) {
      const hours = Number(figures[period]?.[kind])
      if (hours) total[kind] = (total[kind] || 0) + hours / days[period]
    }
  }
}

function is_leap_year(year: number): boolean {
  // Month 1 is February. In 2023 the 29th rolls over to 1 March and gives 1; in 2024 it stays 29.
  return new Date(Date.UTC(year, 1, 29)).getUTCDate() === 29
}
