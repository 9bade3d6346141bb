import { addDays, endOfDay, startOfDay } from './days'
import { merge_tz } from './zones'

/** The day at the time's local hour, minute, second and millisecond. */
export function merge(day: Date, time?: Date | null): Date {
  if (!time) return day
  const merged = new Date(day)
  merged.setHours(time.getHours(), time.getMinutes(), time.getSeconds(), time.getMilliseconds())
  return merged
}

/** As `merge`, but with the hour that the time has in UTC. */
export function merge_utc(day: Date, time?: Date | null): Date {
  if (!time) return day
  const merged = new Date(day)
  merged.setHours(time.getUTCHours(), time.getMinutes(), time.getSeconds(), time.getMilliseconds())
  return merged
}

/** The date moved into another year; 29 February becomes the 28th where there is none. */
export function merge_year(date: Date, year: Date): Date
export function merge_year(date: Date | undefined, year: Date): Date | undefined
export function merge_year(date: Date | undefined, year: Date): Date | undefined {
  if (!date) return undefined
  const merged = new Date(date)
  merged.setFullYear(year.getFullYear())
  if (merged.getMonth() !== date.getMonth()) merged.setDate(0)
  return merged
}

export function merge_begin_day(day: Date, time?: Date | null): Date {
  return time ? merge(day, time) : startOfDay(day)
}

export function merge_end_day(day: Date, time?: Date | null): Date {
  return time ? merge(day, time) : endOfDay(day)
}

/** Puts an end time on a day; one that lies before its start belongs to the next day. */
export function merge_day_next_day(
  day: Date | undefined,
  time: Date | undefined,
  reference?: Date,
): Date | null {
  if (!day || !time) return null
  if (!reference) return merge_utc(day, time)
  return time >= reference ? merge(day, time) : merge_utc(addDays(day, 1), time)
}

export function merge_day_next_day2(day: Date, time: Date | undefined, reference?: Date): Date {
  return merge(dayOfEnd(day, time, reference), time)
}

/** Whole dates are compared: an end that already lies on the next day stays there. */
export function merge_tz_day_next_day(day: Date, time: Date, zone?: string, reference?: Date): Date {
  return merge_tz(dayOfEnd(day, time, reference), time, zone)
}

function dayOfEnd(day: Date, end: Date | undefined, start: Date | undefined): Date {
  return start && end && end < start ? addDays(day, 1) : day
}
