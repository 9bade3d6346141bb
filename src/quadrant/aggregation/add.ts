import type { CounterName, DetailName, HoursDetail, QuadrantAggregation } from '../types'
import { aggregate_hours } from './hoursDetail'

/** Adds to a counter, which may have to be made first; what is no number counts as nothing. */
export function add(record: QuadrantAggregation, counter: CounterName, value: number): void {
  const counters = record as unknown as Record<string, number | undefined>
  counters[counter] = (counters[counter] || 0) + (value || 0)
}

export function add_hours(record: QuadrantAggregation, detail: DetailName, hours: HoursDetail): void {
  const details = record as unknown as Record<string, HoursDetail | undefined>
  // Most days have no breaks, leaves or overtime; adding nothing need not make a new detail.
  if (!details[detail] || !is_nothing(hours)) details[detail] = aggregate_hours(details[detail], hours)
}

export function count_one(counts: Record<string, number>, name: string | number): void {
  counts[name] = (counts[name] || 0) + 1
}

const is_nothing = (hours: HoursDetail) =>
  !hours.total_hours &&
  !hours.day_hours &&
  !hours.night_hours &&
  !hours.day_festive &&
  !hours.night_festive &&
  !hours.unassigned_hours
