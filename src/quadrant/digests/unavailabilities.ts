/*
 * Turns the times when an employee cannot work, and the incidences noted for them, into events and
 * figures. An unavailability is clipped to the window and walked day by day, its rule deciding on
 * each day whether it applies. A day that applies yields events and then either one counted day or
 * a number of hours. The rule reads festive and free counts from the day's record, so these must
 * be stored before. Incidences take a shorter path that only lists an event.
 */
import { increment, push_event_to_day, push_event_to_global, run_between_start_and_end } from '../aggregation'
import { format_event } from '../events'
import { mongoObjectId } from '../filters'
import { date_range_filter, endOfDay, is_frontier, merge, merge_utc, readDate, startOfDay } from '../time'
import type { EmployeeUnavailability, Incidence, QuadrantAggregation, UnavailabilityRule } from '../types'
import { addHours } from './addHours'
import { hoursBetween, placeItem } from './clockingParts'
import type { Digest } from './context'

/** Names of the weekdays in a rule, from Sunday to Saturday. */
const WEEKDAYS = ['D', 'L', 'M', 'X', 'J', 'V', 'S']

export const digest_unavailabilities: Digest<EmployeeUnavailability> =
  (result, employee, worker, window) => (entry) => {
    const { frontier_gte, frontier_lte } = window
    entry.start ??= frontier_gte
    entry.end ??= frontier_lte
    // With the open ends filled in, a rule of another time drops out here: one that ended on 31
    // December 2023 gets the start of a window in 2024 and so ends before it begins.
    if (entry.end < entry.start) return
    if (!date_range_filter({ $gte: frontier_gte, $lte: frontier_lte })(entry)) return
    if (entry.start < frontier_gte) entry.start = frontier_gte
    if (entry.end >= frontier_lte) entry.end = frontier_lte
    entry.request_type = 'unavailability'
    const rule = entry.unavailabilities
    if (!rule) return

    const context = { result, employee, worker, window }
    const from = readDate(rule.start_time)
    const to = readDate(rule.end_time)
    // A start time without a readable end must stop here, or the rule would fall through and take
    // the whole day.
    if (rule.start_time && (!from || !to)) {
      return console.error('Bad start or end time, ignoring unavailability', entry._id)
    }
    // format_event writes on the record it is given, so each span gets its own copy and its own
    // id.
    const eventOf = (start: Date, end: Date, isTimed: boolean) => {
      const times = isTimed ? { start_time: start, end_time: end } : undefined
      const copy = { ...entry, start, end, ...times }
      const event = format_event(copy, worker, employee.company.parametrization)
      event.request_id = mongoObjectId()
      return event
    }

    run_between_start_and_end(result, worker, entry.start, entry.end, (key, date) => {
      if (!applies(rule, date, worker.days[key])) return
      const frontier = is_frontier(key, window)
      const spans = from && to ? timedSpans(date, from, to) : [[startOfDay(date), endOfDay(date)] as const]
      const events = spans.map(([start, end]) => eventOf(start, end, !!from))
      if (!frontier) for (const event of events) push_event_to_global(result, worker, event)
      for (const event of events) push_event_to_day(result, worker, key, event)

      // A rule without times adds to the count of days, a timed one only to the hours.
      if (!from || !to) return increment(result, worker, key, 'unavailabilities_count', 1, frontier)
      // Hours are measured on the undivided span, not summed from the events: 20:00 to 02:00 makes
      // two events but one measure of 6 hours.
      const { start, end } = placeItem({ start: merge(date, from), end: merge(date, to) }, worker)
      const hours = hoursBetween(start, end, key, employee, worker)
      addHours(context, key, 'unavailabilities_hours', hours, frontier)
    })
  }

function applies(rule: UnavailabilityRule, date: Date, day: QuadrantAggregation | undefined): boolean {
  if (rule.repeatDays?.[WEEKDAYS[date.getDay()]]) return true
  // A day without a record has neither count and so passes for a working day.
  const { festive_count = 0, free_count = 0 } = day ?? {}
  if (rule.dont_work_festives && festive_count > 0) return true
  return !!rule.dont_work_working_day && festive_count + free_count === 0
}

/** Hours across midnight are the evening and the early morning of the same day. */
function timedSpans(date: Date, from: Date, to: Date): (readonly [Date, Date])[] {
  const start = merge_utc(date, from)
  const end = merge_utc(date, to)
  // Equal times give one empty span, not a full day.
  if (start <= end) return [[start, end]]
  return [
    [start, endOfDay(date)],
    [startOfDay(date), end],
  ]
}

/** Lists an incidence for the worker; it counts nothing. */
export const digest_incidences: Digest<Incidence> = (result, employee, worker, window) => (incidence) => {
  if (!incidence.start || !incidence.end) return
  const event = format_event(incidence, worker, employee.company.parametrization)
  // Kept across the days, so an incidence of three days is listed once, on its first day that is
  // not a frontier.
  let isListed = false
  run_between_start_and_end(result, worker, incidence.start, incidence.end, (key) => {
    if (isListed || is_frontier(key, window)) return
    push_event_to_global(result, worker, event)
    isListed = true
  })
}
