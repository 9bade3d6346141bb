/*
 * Compares dates by whole minutes, so that seconds and milliseconds never decide, and sorts timed
 * items on the same basis.
 */
import type { TimedItem } from '../types'
import { MINUTE } from './days'

function minuteOf(date: Date): number {
  // 08:00:59 equals 08:00:01 here, yet comes before 08:01:00.
  return Math.floor(date.getTime() / MINUTE)
}

export function isBeforeMinutes(a: Date, b: Date): boolean {
  return minuteOf(a) < minuteOf(b)
}

export function isAfterMinutes(a: Date, b: Date): boolean {
  return minuteOf(a) > minuteOf(b)
}

export function isSameOrAfterMinutes(a: Date, b: Date): boolean {
  return minuteOf(a) >= minuteOf(b)
}

export function isSameOrBeforeMinutes(a: Date, b: Date): boolean {
  return minuteOf(a) <= minuteOf(b)
}

export function isSameMinutes(a: Date, b: Date): boolean {
  return minuteOf(a) === minuteOf(b)
}

/** Orders timed items by the minute in which they end; those that have not ended come last. */
export function sort_by_start_end_fn(a: TimedItem, b: TimedItem): number {
  if (!a.end || !b.end) return Number(!a.end) - Number(!b.end)
  // An invalid date gives NaN, which the fallback turns into a tie.
  return minuteOf(a.end) - minuteOf(b.end) || 0
}
