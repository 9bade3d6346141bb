import { check_day } from './clockingWarnings/dayLevel'
import { check_schedules } from './clockingWarnings/scheduleLevel'
import { parse_key, sort_by_start_end_fn } from './time'
import type { QuadrantAggregation, QuadrantSchedule, QuadrantWarning } from './types'

/**
 * Where the clockings of a day differ from its schedules, beyond the tolerances in minutes. Each kind of
 * difference is told once a day.
 */
export function check_clockings(
  day: QuadrantAggregation,
  schedule_tolerance: number,
  break_tolerance: number,
): QuadrantWarning[] {
  const date = parse_key(day.key)
  if (!date) return []
  const clockings = day.events.filter((event) => event.type === 'clocking').sort(sort_by_start_end_fn)
  day.schedules.sort(by_descriptor)

  const told = new Set<string>()
  return [
    ...check_day(date, day.schedules, clockings, schedule_tolerance),
    ...check_schedules(date, day.schedules, clockings, schedule_tolerance, break_tolerance),
  ].filter(({ type }) => !told.has(type) && told.add(type))
}

const by_descriptor = (a: QuadrantSchedule, b: QuadrantSchedule) =>
  sort_by_start_end_fn(a.day ?? {}, b.day ?? {})
