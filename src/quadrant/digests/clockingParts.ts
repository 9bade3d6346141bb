import { maybe_init_day, NO_HOURS } from '../aggregation'
import {
  calculate_omit_break_duration_hours,
  calculate_prorrata_partial_effective_split,
  split_count,
} from '../hours'
import {
  addDays,
  clockingIsAfterTime,
  format_key,
  is_frontier,
  merge_tz,
  merge_tz_day_next_day,
} from '../time'
import type {
  DigestWindow,
  HoursDetail,
  QuadrantAggregation,
  QuadrantEmployeeInput,
  QuadrantEvent,
  QuadrantResult,
  QuadrantWorker,
  TimedItem,
} from '../types'

export type PlacedItem = QuadrantEvent & { start: Date; end: Date }

/** A clocking or request cut at the span of its day's schedules. */
export interface ClockingParts {
  before: HoursDetail
  middle: HoursDetail
  after: HoursDetail
  is_after_time_regular_clocking: boolean
}

export function timed_item_day_key(
  item: PlacedItem,
  result: QuadrantResult,
  _employee: QuadrantEmployeeInput,
  worker: QuadrantWorker,
  window: DigestWindow,
): string {
  const key = day_key_of(item, worker)
  maybe_init_day(result, worker, key, is_frontier(key, window))
  return key
}

/**
 * A clocking or a request for some hours counts on the day of its shift, or else on the day on which it starts. Overtime
 * follows the clocking in which it was worked.
 */
function day_key_of(item: PlacedItem, worker: QuadrantWorker): string {
  const own = format_key(item.start)
  if (item.request_type === 'overtime') {
    // It may name no times, only its day.
    if (!item.startTime) return own
    const clocking = closest_span(item, worker, clockings_of(worker))
    if (clocking) return clocking.key
  }
  return shift_of(item, worker)?.key ?? own
}

const clockings_of =
  (worker: QuadrantWorker) =>
  ({ events }: QuadrantAggregation): TimedItem[] =>
    events.filter(({ type }) => type === 'clocking').map((event) => placeItem(event as PlacedItem, worker))

interface Closest {
  key: string
  /** How much of the shorter one of the two lies within the other: 1 is all of it. */
  share: number
}

/** The shift that an item belongs to; around midnight, or in a long one, it may be that of the day before or after. */
function shift_of(item: PlacedItem, worker: QuadrantWorker): Closest | undefined {
  // Hours that may be worked at any time are worked on their own day.
  if (worker.days[format_key(item.start)]?.schedules.some(({ total_flex }) => total_flex)) return undefined
  // Whoever is on call works his own shifts all the same. But a call may keep him until one of them has begun.
  const own = closest_span(item, worker, ({ schedules }) =>
    schedules
      .filter(({ availability }) => !availability)
      .map(({ flex_start, start, end, total_flex }) => ({ start: flex_start ?? start, end, total_flex })),
  )
  if (own && own.share >= 0.5) return own
  // Leave is taken from work, never from being on call.
  const can_be_a_call = item.type === 'clocking' || item.request_type === 'overtime'
  return closest_span(item, worker, ({ schedules }) =>
    schedules.filter(({ availability }) => can_be_a_call || !availability),
  )
}

/** Of the spans on the item's own day and on those beside it, the one that shares most time with it. */
function closest_span(
  item: PlacedItem,
  worker: QuadrantWorker,
  spans_of: (day: QuadrantAggregation) => readonly (TimedItem & { total_flex?: boolean })[],
): Closest | undefined {
  const { start, end } = placeItem(item, worker)
  const length = Number(end) - Number(start)
  let most = 0
  let found: Closest | undefined
  // Its own day comes first: of two that share the same, that one counts.
  for (const days of [0, -1, 1]) {
    const key = format_key(days ? addDays(item.start, days) : item.start)
    const day = worker.days[key]
    for (const span of day ? spans_of(day) : []) {
      if (!span.start || !span.end || span.total_flex) continue
      const shared = Number(earlier(end, span.end)) - Number(later(start, span.start))
      if (shared <= most) continue
      most = shared
      found = { key, share: shared / Math.min(length, Number(span.end) - Number(span.start)) }
    }
    if (most === length) break
  }
  return found
}

/** When the item took place, on the employee's clock; one that ends before it starts went on past midnight. */
export function placeItem({ start, end }: PlacedItem, { tz }: QuadrantWorker): { start: Date; end: Date } {
  return { start: merge_tz(start, start, tz), end: merge_tz_day_next_day(end, end, tz, start) }
}

/** The hours between two moments on a worker's day. */
export function hoursBetween(
  start: Date,
  end: Date,
  key: string,
  { company }: QuadrantEmployeeInput,
  { days, tz }: QuadrantWorker,
): HoursDetail {
  return split_count(start, end, days[key], [], { tz }, company)
}

/** From the earliest start to the latest end of the day's schedules. */
function scheduleSpan({ schedules }: QuadrantAggregation): { start: Date; end: Date } | undefined {
  let first = Infinity
  let last = -Infinity
  for (const { flex_start, start, end } of schedules) {
    first = Math.min(first, Number(flex_start ?? start))
    last = Math.max(last, Number(end))
  }
  return first <= last ? { start: new Date(first), end: new Date(last) } : undefined
}

export function split_clocking(
  key: string,
  item: PlacedItem,
  _result: QuadrantResult,
  employee: QuadrantEmployeeInput,
  worker: QuadrantWorker,
  _window: DigestWindow,
): ClockingParts {
  const { start, end } = placeItem(item, worker)
  const cutOff = employee.company.parametrization?.substract_after_time
  // Where the company names no time every clocking counts as late.
  const is_after_time_regular_clocking = !cutOff || clockingIsAfterTime(key, end, cutOff)
  return { ...cutAtSchedules(key, start, end, employee, worker), is_after_time_regular_clocking }
}

function cutAtSchedules(
  key: string,
  start: Date,
  end: Date,
  employee: QuadrantEmployeeInput,
  worker: QuadrantWorker,
): Omit<ClockingParts, 'is_after_time_regular_clocking'> {
  const split = (from: Date, to: Date) =>
    from < to ? hoursBetween(from, to, key, employee, worker) : NO_HOURS
  const span = scheduleSpan(worker.days[key])
  if (!span) return { before: split(start, end), middle: NO_HOURS, after: NO_HOURS }
  return {
    before: split(start, earlier(end, span.start)),
    middle: split(later(start, span.start), earlier(end, span.end)),
    after: split(later(start, span.end), end),
  }
}

const earlier = (a: Date, b: Date) => (a < b ? a : b)
const later = (a: Date, b: Date) => (a > b ? a : b)

/** The part of the hours that goes beyond what may be worked in a day, together with its earlier clockings. */
export function calculate_non_effective(
  part: HoursDetail,
  key: string,
  _item: PlacedItem,
  _result: QuadrantResult,
  employee: QuadrantEmployeeInput,
  worker: QuadrantWorker,
  _window: DigestWindow,
): number {
  const { worked_hours, schedules } = worker.days[key]
  let limit = employee.company.parametrization?.reconcile_clocking_schedule_max_hours || 9
  for (const { availability, day, omit_breaks } of schedules) {
    if (!availability) limit += calculate_omit_break_duration_hours(day?.breaks, !!omit_breaks)
  }
  return Math.max(0, (worked_hours || 0) + part.total_hours - limit)
}

/** Only the part of a request that lies within the day's schedules takes the place of work. */
export function split_effective_absence_hours(
  detail: HoursDetail,
  key: string,
  item: PlacedItem,
  _result: QuadrantResult,
  employee: QuadrantEmployeeInput,
  worker: QuadrantWorker,
  _window: DigestWindow,
): HoursDetail {
  const { start, end } = placeItem(item, worker)
  const { middle } = cutAtSchedules(key, start, end, employee, worker)
  return calculate_prorrata_partial_effective_split(detail, middle.total_hours, detail.total_hours)
}
