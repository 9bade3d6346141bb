import type { HoursDetail, QuadrantAggregation, QuadrantCompany, ScheduleBreak } from '../types'
import { aggregate_hours } from '../aggregation'
import { DAY, HOUR, plainDate, readDate, wallClock, zoneOffset, type DateLibraryValue } from '../time'
import { multiply_obj } from './arithmetic'
import { calculate_break_duration_hours_detail } from './breaks'
import { is_free_or_festive } from './flags'

export interface SplitOptions {
  /** The zone whose clock tells day from night. */
  tz?: string
  /** Percent of the working day that counts. */
  percentage_reduction?: number | null
}

/** The day aggregation, of which the key and the kind of day matter. */
export type SplitDay = Partial<QuadrantAggregation>

/** Hours from start to end as the clock on the wall shows them; an end before the start is on the next day. */
export function raw_count(start: Date, end: Date): number {
  return hours_between(wallClock(start), end_reading(start, end, wallClock(start), wallClock(end)))
}

function hours_between(from: number, to: number): number {
  return Math.max(0, Math.trunc((to - from) / 1000)) / 3600
}

function end_reading(start: Date, end: Date, from: number, to: number): number {
  if (end < start) return to + DAY
  // Put back by an hour, the clock can show less at the end than at the start.
  return Math.max(from, to)
}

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
  const first = plainDate(start)
  const last = plainDate(end)
  const from = first.getTime() + zoneOffset(options?.tz, first.getTime())
  const to = end_reading(first, last, from, last.getTime() + zoneOffset(options?.tz, last.getTime()))

  const total_hours = hours_between(from, to)
  const day_hours = total_hours && (day_time_until(to, company) - day_time_until(from, company)) / HOUR
  const split = categorize(total_hours, day_hours, is_free_or_festive(day))

  const share = (options?.percentage_reduction ?? 100) / 100
  const counted = share === 1 ? split : multiply_obj(split, share)
  if (!breaks?.length) return counted
  return take_off(counted, calculate_break_duration_hours_detail(breaks, day, options, company), share)
}

function categorize(total_hours: number, day_hours: number, festive: boolean): HoursDetail {
  // Half seconds at the edges must not make an hour negative.
  const night_hours = Math.max(0, total_hours - day_hours)
  return festive
    ? { total_hours, day_hours: 0, night_hours: 0, day_festive: day_hours, night_festive: night_hours }
    : { total_hours, day_hours, night_hours, day_festive: 0, night_festive: 0 }
}

/** A time of day in milliseconds, or the usual hour where the company has set none that can be read. */
function time_of_day(value: Date | undefined, usual_hour: number): number {
  const time = readDate(value)
  if (!time) return usual_hour * HOUR
  return time.getHours() * HOUR + time.getMinutes() * 60_000 + time.getSeconds() * 1000
}

/** How much day time has passed until a reading of the clock, counted from a fixed beginning. */
function day_time_until(reading: number, company: QuadrantCompany | null | undefined): number {
  const { startOfDayHours, startOfNightHours } = company?.parametrization?.night_hours_cfg ?? {}
  const dawn = time_of_day(startOfDayHours, 6)
  const dusk = time_of_day(startOfNightHours, 22)
  const length = dusk < dawn ? dusk + DAY - dawn : dusk - dawn
  const days = Math.floor((reading - dawn) / DAY)
  return days * length + Math.min(reading - dawn - days * DAY, length)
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
