import type { HoursDetail, QuadrantAggregation, QuadrantCompany } from '../types'
import { DAY, HOUR, plainDate, readDate, wallClock, zoneOffset, type DateLibraryValue } from '../time'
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

/** Splits an interval without its breaks. */
export function split_interval(
  start: Date | DateLibraryValue,
  end: Date | DateLibraryValue,
  day: SplitDay,
  tz?: string,
  company?: QuadrantCompany | null,
): HoursDetail {
  const first = plainDate(start)
  const last = plainDate(end)
  const from = first.getTime() + zoneOffset(tz, first.getTime())
  const to = end_reading(first, last, from, last.getTime() + zoneOffset(tz, last.getTime()))

  const total_hours = hours_between(from, to)
  const day_hours = total_hours && (day_time_until(to, company) - day_time_until(from, company)) / HOUR
  return categorize(total_hours, day_hours, is_free_or_festive(day))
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
