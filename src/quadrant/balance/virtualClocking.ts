import { increment_hours, push_event_to_day, push_event_to_global } from '../aggregation'
import { format_event } from '../events'
import { mongoObjectId } from '../filters'
import { substract_obj_vectorial } from '../hours'
import { addDays, duration, merge, readDate } from '../time'
import type { QuadrantEvent, QuadrantSchedule } from '../types'
import { in_seconds, type DayToSquare } from './day'

/** Proposes a clocking for a past day on which somebody should have worked and nothing was clocked. */
export function create_virtual_clocking(context: DayToSquare): void {
  const { result, worker, key, date, day, settings } = context
  if (!is_wanted(context)) return
  const hours = day.unpaid_leave_hours
    ? substract_obj_vectorial(day.scheduled_hours_detail, day.unpaid_leave_hours_detail)
    : day.scheduled_hours_detail
  const span = schedules_span(date, day.schedules)
  // On call, or with a leave as long as the schedule, there is nothing to confirm.
  if (!span || in_seconds(hours.total_hours) <= 0) return

  const time = duration(hours.total_hours)
  const event: QuadrantEvent = {
    type: 'clocking',
    subtype: 'manual',
    virtual: true,
    manual: true,
    effective_time_clocking_hours: hours.total_hours,
    effective_time_clocking_hours_date: new Date(
      Date.UTC(1970, 0, 1, time.hours, time.minutes, time.seconds),
    ),
    startDate: span.start,
    start: span.start,
    endDate: span.end,
    stopDate: span.end,
    end: span.end,
    request_id: mongoObjectId(),
  }
  format_event(event, worker, settings)
  increment_hours(result, worker, key, 'worked_hours', 'worked_hours_detail', hours)
  push_event_to_day(result, worker, key, event)
  push_event_to_global(result, worker, event)
}

function is_wanted({ day, settings, employee, now, is_today }: DayToSquare): boolean {
  if (is_today || day.worked_hours !== 0) return false
  // Whoever is late for a night may still come after midnight.
  if (day.schedules.some(({ end, availability }) => !availability && end && end > now)) return false
  if (day.unpaid_leave_count !== 0) return false
  if (settings.dont_create_virtual_if_unpaid_absence && day.unpaid_leave_hours > 0) return false
  if (settings.create_virtual_clocking) return true
  return Boolean(settings.create_virtual_clocking_employee && employee.create_virtual_clocking)
}

/**
 * From the first start to the last end of the day's schedules; nobody confirms that he was on call. An end after
 * midnight is written on the day itself, before the start: whoever confirms the clocking sees the times of one day.
 */
function schedules_span(date: Date, schedules: readonly QuadrantSchedule[]) {
  let first: Date | undefined
  let last: Date | undefined
  let crosses_midnight = false
  for (const { day, availability } of schedules) {
    if (availability) continue
    const [from, until] = [readDate(day?.start), readDate(day?.end)]
    if (!from || !until) continue
    const start = merge(date, from)
    let end = merge(date, until)
    if (end < start) {
      end = addDays(end, 1)
      crosses_midnight = true
    }
    if (!first || start < first) first = start
    if (!last || end > last) last = end
  }
  if (!first || !last) return undefined
  return { start: first, end: crosses_midnight ? addDays(last, -1) : last }
}
