import { push_schedule_to_global } from '../aggregation'
import { addDays, DEFAULT_ZONE, find_temporal_descriptor, merge_tz, readDate, startOfDay } from '../time'
import type {
  CompanySchedule,
  DayDescriptor,
  DigestWindow,
  QuadrantSchedule,
  ScheduleDescriptor,
  TimedItem,
} from '../types'
import type { DigestContext } from './context'

/** What a company schedule says of one day. */
export interface PatternDay {
  date: Date
  descriptor?: ScheduleDescriptor
  pattern?: DayDescriptor
}

export interface DayRange {
  first: Date
  last: Date
}

/** The days of the window, frontier days included, on which all of the items are valid. */
export function daysInForce(window: DigestWindow, ...items: TimedItem[]): DayRange {
  let first = window.frontier_gte
  let last = window.frontier_lte
  for (const item of items) {
    const start = readDate(item.start)
    const end = readDate(item.end)
    if (start && start > first) first = start
    if (end && end < last) last = end
  }
  return { first: startOfDay(first), last }
}

/** Calls visit for every nth day, at its midnight. */
export function everyNthDay({ first, last }: DayRange, n: number, visit: (day: Date) => void): void {
  // Counted from the first day, since a day that begins late (the clocks change) must not delay the others.
  for (let i = 0, day = first; day <= last; i += n, day = addDays(first, i)) visit(day)
}

/**
 * Goes through a schedule one weekday after the other; visit also gets the first of those weekdays. False when
 * the schedule has no descriptor to go by.
 */
export function everyScheduleDay(
  schedule: CompanySchedule,
  range: DayRange,
  visit: (day: PatternDay, first: PatternDay) => void,
): boolean {
  const descriptors = schedule.descriptors?.filter(({ deleteDate }) => !deleteDate) ?? []
  if (descriptors.length === 0) return false
  const wholeYear = descriptors.find(({ fullYearDescriptor }) => fullYearDescriptor)
  const temporal = descriptors.filter(({ fullYearDescriptor }) => !fullYearDescriptor)
  const lookUp = (date: Date): PatternDay => {
    const descriptor = find_temporal_descriptor(date, temporal) || wholeYear
    return { date, descriptor, pattern: descriptor?.days?.[date.getDay()] }
  }

  for (let i = 0; i < 7; i++) {
    const first = lookUp(addDays(range.first, i))
    everyNthDay({ first: first.date, last: range.last }, 7, (date) => visit(lookUp(date), first))
  }
  return true
}

export interface PlacedHours {
  start: Date
  end: Date
  flex_start?: Date
  flex_end?: Date
}

/** A pattern's hours on a day; nothing when it is a day without work. */
export function placePattern(
  pattern: DayDescriptor | undefined,
  day: Date,
  tz: string,
): PlacedHours | undefined {
  const start = readDate(pattern?.start)
  const end = readDate(pattern?.end)
  if (!pattern || !start || !end) return undefined
  const hours = { start: merge_tz(day, start, tz), end: placeEnd(day, end, start, tz) }
  return pattern.flex_start || pattern.flex_end ? Object.assign(hours, placeFlex(pattern, day, tz)) : hours
}

/** The widest hours that the pattern allows, where it is flexible. */
export function placeFlex(pattern: DayDescriptor, day: Date, tz: string): Partial<PlacedHours> {
  const start = readDate(pattern.flex_start)
  const end = readDate(pattern.flex_end)
  return {
    ...(start && { flex_start: merge_tz(day, start, tz) }),
    ...(end && { flex_end: placeEnd(day, end, start ?? readDate(pattern.start), tz) }),
  }
}

/** Only times of day count here, since a pattern's dates say nothing. */
function placeEnd(day: Date, end: Date, start: Date | undefined, tz: string): Date {
  const endsNextDay = start && secondsOfDay(end) < secondsOfDay(start)
  return merge_tz(endsNextDay ? addDays(day, 1) : day, end, tz)
}

const secondsOfDay = (time: Date) => time.getHours() * 3600 + time.getMinutes() * 60 + time.getSeconds()

export const zoneOf = (tz: string | undefined, { worker }: DigestContext) => tz || worker.tz || DEFAULT_ZONE

/** The lists of the whole account show a schedule once, however many days it has. */
export function listOnce({ result, worker }: DigestContext): (schedule: () => QuadrantSchedule) => void {
  let isListed = false
  return (schedule) => {
    if (!isListed) push_schedule_to_global(result, worker, schedule())
    isListed = true
  }
}
