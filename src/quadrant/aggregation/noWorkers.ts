/*
 * Gathers schedules, hours and code counts for work that has no worker, in a bucket and in its
 * days. A day has the same fields as the bucket plus its key, and must be made before hours or
 * codes are added to it.
 */
import type { HoursDetail, NoWorkersAggregation, NoWorkersDay } from '../types'
import { count_one } from './add'
import { aggregate_hours, init_hours_detail } from './hoursDetail'

export function init_no_workers(): NoWorkersAggregation {
  return {
    schedules: [],
    omit_break_hours: 0,
    scheduled_hours: 0,
    schedule_codes: {},
    scheduled_hours_detail: init_hours_detail(),
  }
}

export function maybe_init_day_no_workers(days: Record<string, NoWorkersDay>, key: string): void {
  // An existing day is kept with its sums. A new one gets its own list and objects, shared with no
  // other day.
  days[key] ??= { key, ...init_no_workers() }
}

export function aggregate_no_workers_hours(bucket: NoWorkersDay, breaks: number, hours: HoursDetail): void {
  bucket.omit_break_hours += breaks || 0
  bucket.scheduled_hours += hours.total_hours || 0
  bucket.scheduled_hours_detail = aggregate_hours(bucket.scheduled_hours_detail, hours)
}

export function increment_no_workers_count_schedule_codes(
  bucket: NoWorkersAggregation,
  day: NoWorkersDay,
  _key: string,
  code: string,
  frontier = false,
): void {
  // A frontier day's code is counted on the day but left out of the bucket.
  if (!frontier) count_one(bucket, 'schedule_codes', code)
  count_one(day, 'schedule_codes', code)
}
