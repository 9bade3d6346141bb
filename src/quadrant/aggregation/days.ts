import type { AggregationMap, QuadrantAggregation, QuadrantResult, QuadrantWorker } from '../types'
import { addDays, format_key } from '../time'
import { create_aggregation_template } from './template'

/** The record of a key, made when it is not there yet. */
export function entry_of(map: AggregationMap, key: string, label?: string): QuadrantAggregation {
  return (map[key] ??= create_aggregation_template(key, label))
}

/** Makes the worker's day and, unless it is a frontier day, the day of the run. */
export function maybe_init_day(
  result: QuadrantResult | undefined,
  worker: QuadrantWorker | undefined,
  key: string,
  frontier = false,
): void {
  if (result && !frontier) entry_of((result.days ??= {}), key)
  if (worker) entry_of((worker.days ??= {}), key).employees_id = worker._id
}

export function maybe_init_period(
  result: QuadrantResult | undefined,
  worker: QuadrantWorker,
  period: string,
): void {
  if (worker.period?.[period]) return
  if (result) entry_of((result.period ??= {}), period)
  entry_of((worker.period ??= {}), period).employees_id = worker._id
}

/** Visits every calendar day from start to end on which the worker has a contract. */
export function run_between_start_and_end(
  _result: QuadrantResult | undefined,
  worker: QuadrantWorker,
  start: Date,
  end: Date,
  visit: (key: string, date: Date) => void,
): void {
  const last = calendar_day(end)
  for (let i = 0, date = start; calendar_day(date) <= last; date = addDays(start, ++i)) {
    const key = format_key(date)
    if (!worker.days?.[key]?.no_contract) visit(key, date)
  }
}

/** A number that grows with the local day, and is none for what is no date. */
function calendar_day(date: Date): number {
  return date.getFullYear() * 10_000 + date.getMonth() * 100 + date.getDate()
}
