import { increment_hours, init_hours_detail, push_event_to_day, push_event_to_global } from '../aggregation'
import { format_event } from '../events'
import { mongoObjectId } from '../filters'
import { multiply_obj, substract_obj_vectorial } from '../hours'
import type { HoursDetail, QuadrantAggregation, QuadrantEvent } from '../types'
import { in_seconds, type DayToSquare } from './day'

const DEFAULT_THRESHOLD = 15

/** Counts what was worked beyond the schedule and the overtime asked for; a lack of hours counts below zero. */
export function measure_overtime(context: DayToSquare, balance: HoursDetail): void {
  const { result, worker, key, day } = context
  const measured = substract_obj_vectorial(balance, overtime_in_balance(day))
  increment_hours(result, worker, key, 'measured_overtime_hours', 'measured_overtime_hours_detail', measured)
  if (needs_virtual_overtime(context)) create_virtual_overtime(context)
}

/** Overtime that was clocked but didn't count as worked is in no balance: taken off it, it would become a debt. */
function overtime_in_balance({
  extra_hours,
  extra_hours_detail,
  unplanned_hours,
}: QuadrantAggregation): HoursDetail {
  if (!unplanned_hours || !(extra_hours > 0)) return extra_hours_detail
  return multiply_obj(extra_hours_detail, Math.max(0, 1 - unplanned_hours / extra_hours))
}

function needs_virtual_overtime({ settings, day }: DayToSquare): boolean {
  const { enabled, threshold } = settings.create_virtual_overtime ?? {}
  if (!enabled || day.extra_hours > 0) return false
  if (in_seconds(day.measured_overtime_hours) <= (threshold ?? DEFAULT_THRESHOLD) * 60) return false
  return !day.events.some((event) => event.request_type === 'overtime')
}

/** Turns the measured overtime into an overtime request that waits for approval. */
function create_virtual_overtime({ result, worker, key, date, day, settings }: DayToSquare): void {
  const hours = day.measured_overtime_hours_detail ?? init_hours_detail()
  const event: QuadrantEvent = {
    type: 'overtime',
    request_type: 'overtime',
    status: 'pending',
    virtual: true,
    simulated: true,
    startDate: date,
    start: date,
    end: date,
    request_id: mongoObjectId(),
    extra_hours_detail: { ...hours },
    day: {
      worked_hours: day.worked_hours,
      scheduled_hours: day.scheduled_hours,
      worked_hours_detail: day.worked_hours_detail,
      scheduled_hours_detail: day.scheduled_hours_detail,
    },
  }
  format_event(event, worker, settings)
  const taken = multiply_obj(hours, -1)
  increment_hours(result, worker, key, 'measured_overtime_hours', 'measured_overtime_hours_detail', taken)
  increment_hours(result, worker, key, 'extra_hours', 'extra_hours_detail', hours)
  push_event_to_day(result, worker, key, event)
  push_event_to_global(result, worker, event)
}
