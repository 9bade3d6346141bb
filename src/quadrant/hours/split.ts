import { aggregate_hours } from '../aggregation'
import type { DateLibraryValue } from '../time'
import type { HoursDetail, QuadrantCompany, ScheduleBreak } from '../types'
import { multiply_obj } from './arithmetic'
import { calculate_break_duration_hours_detail } from './breaks'
import { split_interval, type SplitDay, type SplitOptions } from './interval'

/**
 * Splits an interval into day and night hours. An interval that crosses midnight counts as a whole for the day
 * on which it starts, so a night shift that begins on a holiday is all festive.
 */
export function split_count(
  start: Date | DateLibraryValue,
  end: Date | DateLibraryValue,
  day: SplitDay,
  breaks?: ScheduleBreak[] | null,
  options?: SplitOptions | null,
  company?: QuadrantCompany | null,
): HoursDetail {
  const split = split_interval(start, end, day, options?.tz, company)
  const share = (options?.percentage_reduction ?? 100) / 100
  const counted = share === 1 ? split : multiply_obj(split, share)
  if (!breaks?.length) return counted
  return take_off(counted, calculate_break_duration_hours_detail(breaks, day, options, company), share)
}

/** Takes a share of the breaks off; those without a time shorten each category in its measure. */
function take_off(hours: HoursDetail, breaks: HoursDetail, share: number): HoursDetail {
  // Negative, the untimed hours stay out of the sum.
  const left = aggregate_hours(hours, multiply_obj(breaks, -share))
  const unassigned = (breaks.unassigned_hours ?? 0) * share
  const regular = 1 - unassigned / (left.day_hours + left.night_hours || 1)
  const festive = 1 - unassigned / (left.day_festive + left.night_festive || 1)
  return {
    total_hours: Math.max(0, left.total_hours),
    day_hours: Math.max(0, left.day_hours * regular),
    night_hours: Math.max(0, left.night_hours * regular),
    day_festive: Math.max(0, left.day_festive * festive),
    night_festive: Math.max(0, left.night_festive * festive),
  }
}
