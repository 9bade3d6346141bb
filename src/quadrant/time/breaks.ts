import type { ClockedBreak, QuadrantEvent, TimedItem } from '../types'
import { isBeforeMinutes } from './compare'
import { diffInMinutes, HOUR, MINUTE, parse_key, readDate, wallClock } from './days'
import { DEFAULT_ZONE, wallClockToInstant } from './zones'

/** The pauses between sorted clockings; after clocking out the last one goes on until now. */
export function calculate_clocked_breaks(
  clockings: Pick<QuadrantEvent, 'start' | 'end' | 'stopDate'>[],
  now = new Date(),
): ClockedBreak[] {
  const breaks: ClockedBreak[] = []
  for (let i = 1; i < clockings.length; i++) {
    const { end } = clockings[i - 1]
    const { start } = clockings[i]
    if (end && start && isBeforeMinutes(end, start)) breaks.push({ start: end, end: start })
  }
  const clockedOut = readDate(clockings.at(-1)?.stopDate)
  if (clockedOut) breaks.push({ start: clockedOut, end: now, ongoing: true })
  return breaks
}

/** Minutes of all items together. */
export function sum_durations(items?: TimedItem[]): number {
  let minutes = 0
  for (const { start, end } of items ?? []) if (start && end) minutes += diffInMinutes(start, end)
  return minutes
}

/** Decimal hours as a clock shows them; 60 seconds are not carried over. */
export function duration(hours?: number): { hours: number; minutes: number; seconds: number } {
  if (!hours) return { hours: 0, minutes: 0, seconds: 0 }
  const whole = Math.floor(hours)
  const minutes = (hours - whole) * 60
  const wholeMinutes = Math.floor(minutes)
  return { hours: whole, minutes: wholeMinutes, seconds: Math.round((minutes - wholeMinutes) * 60) }
}

/** Whether a clocking ends after a time of day such as "15:30"; it does when that cannot be told. */
export function clockingIsAfterTime(key?: string, end?: Date, cutOff?: string): boolean {
  if (!cutOff || !key || !end) {
    console.error('bad arguments, substract_after_time', cutOff, 'key', key, 'merge_end', end)
    return true
  }
  const time = /^(\d{1,2}):(\d{1,2})$/.exec(cutOff)
  if (!time) {
    console.error('bad format for clockingIsAfterTime', cutOff)
    return true
  }
  const day = parse_key(key)
  if (!day) return true
  // The setting is a reading of the default zone's clock, wherever the employee works.
  const reading = wallClock(day) + Number(time[1]) * HOUR + Number(time[2]) * MINUTE
  return end.getTime() > wallClockToInstant(reading, DEFAULT_ZONE)
}
