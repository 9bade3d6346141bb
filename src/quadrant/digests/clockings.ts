/*
 * Turns a worker's clockings into hours in his account. Each one is formatted, given its day,
 * placed and measured; effectiveTime then divides its hours into work and loss, and countClocking
 * puts both into the day, the totals and the buckets for projects and places. Frontier days take
 * the same path, but their flag keeps them out of the global lists and the sums of the buckets.
 * The order of the clockings matters, because hours counted earlier on a day use up its limit for
 * the later ones.
 */
import {
  add,
  count_in_bucket,
  increment,
  location_bucket,
  project_bucket,
  push_event_to_day,
  push_event_to_global,
} from '../aggregation'
import { format_event } from '../events'
import { filter_data_by_entity } from '../filters'
import { calculate_prorrata_partial_effective_split } from '../hours'
import { is_frontier } from '../time'
import type { CounterName, HoursDetail, Presence } from '../types'
import { addHours } from './addHours'
import {
  calculate_non_effective,
  hoursBetween,
  placeItem,
  split_clocking,
  timed_item_day_key,
  type PlacedItem,
} from './clockingParts'
import type { Digest, DigestContext } from './context'

export {
  calculate_non_effective,
  split_clocking,
  split_effective_absence_hours,
  timed_item_day_key,
} from './clockingParts'

type PlacedPresence = Presence & PlacedItem

export const digest_presences: Digest<Presence> = (result, employee, worker, window) => (presence) => {
  if (filter_data_by_entity(presence, result.quadrant_filter)) return
  const context = { result, employee, worker, window }
  const clocking = presence as PlacedPresence
  format_event(clocking, worker, employee.company.parametrization)
  const key = timed_item_day_key(clocking, result, employee, worker, window)
  if (worker.days[key].no_contract) return
  const frontier = is_frontier(key, window)
  if (!frontier) push_event_to_global(result, worker, clocking)

  const { start, end } = placeItem(clocking, worker)
  const hours = hoursBetween(start, end, key, employee, worker)
  const time = effectiveTime(context, key, clocking, hours)
  const count = (counter: CounterName, value: number) =>
    increment(result, worker, key, counter, value, frontier)

  if (time.isLate) count('after_time_regular_clocking_count', 1)
  if (reconciles(context) && clocking.clocking_reason === 'international_clocking') {
    // This adds the hours of the clocking, not 1, and so does closing_error below.
    count('international_clocking_count', time.total)
  }
  if (clocking.closing_error) count('closing_error', time.total)
  if (clocking.virtually_confirmed) count('virtual_clocking_count', 1)
  // A clocking whose total is zero, such as 09:00 to 09:00, stops here and reaches neither the
  // day's events nor clocking_count.
  if (time.total > 0) countClocking(context, key, clocking, time, frontier)
}

const reconciles = ({ employee }: DigestContext) =>
  !!employee.company.parametrization?.reconcile_clocking_schedule

interface ClockedTime {
  total: number
  nonEffective: number
  worked: HoursDetail
  /** The hours were split into effective and other ones. */
  isReconciled: boolean
  isLate?: boolean
}

/** How much of a clocking is work: what it says itself, else what the company's schedules let through. */
function effectiveTime(
  context: DigestContext,
  key: string,
  clocking: PlacedPresence,
  hours: HoursDetail,
): ClockedTime {
  const { result, employee, worker, window } = context
  const total = hours.total_hours
  const whole: ClockedTime = { total, nonEffective: 0, worked: hours, isReconciled: false }
  // No more can be lost than was clocked: not when it was shortened later, nor when the limit was passed before it.
  const split = (lost: number): ClockedTime => {
    const nonEffective = Math.min(lost, total)
    const worked = calculate_prorrata_partial_effective_split(hours, total - nonEffective, total)
    return { total, nonEffective, worked, isReconciled: true }
  }

  const { non_effective_time_clocking_hours, effective_time_clocking_hours, clocking_reason } = clocking
  // Stated lost hours win over stated effective ones, and both bypass the schedule and the limit.
  // With 3 lost of 8 clocked, 5 are work; with 3 lost of 1, the loss is cut to 1 and no work is
  // left.
  if (non_effective_time_clocking_hours) return split(non_effective_time_clocking_hours)
  if (effective_time_clocking_hours) {
    // If the measured length is zero, the stated hours stand in for it, so 6 effective hours give
    // a total of 6 and no loss.
    const length = total || effective_time_clocking_hours
    return {
      total: length,
      nonEffective: Math.max(0, length - effective_time_clocking_hours),
      worked: calculate_prorrata_partial_effective_split(hours, effective_time_clocking_hours, length),
      isReconciled: true,
    }
  }

  if (!reconciles(context)) return whole
  const beyondLimit = (part: HoursDetail) =>
    calculate_non_effective(part, key, clocking, result, employee, worker, window)
  // Other reasons than the two below keep all their hours: travel from 08:30 to 18:00 stays 9.5.
  let time = whole
  if (!clocking_reason || clocking_reason === 'regular_schedule') {
    const parts = split_clocking(key, clocking, result, employee, worker, window)
    const outside = parts.before.total_hours + parts.after.total_hours
    // Only the middle is held against the limit, since the hours around it are lost already and
    // would be taken off twice. On a day planned from 09:00 to 17:00, a clocking from 08:30 to
    // 18:00 has 0.5 + 1 outside, and its middle of 8 stays under a limit of 9: 1.5 lost, 8 worked.
    time = { ...split(outside + beyondLimit(parts.middle)), isLate: parts.is_after_time_regular_clocking }
  } else if (clocking_reason === 'international_clocking') {
    time = split(beyondLimit(hours))
  }
  if (time.nonEffective > 0) {
    clocking.non_effective_time_clocking_hours = time.nonEffective
    // A clocking marked as no work loses its whole length in countClocking, so its part beyond the
    // plan is not noted as unplanned too.
    if (!clocking.non_effective_time_clocking) add(worker.days[key], 'unplanned_hours', time.nonEffective)
  }
  return time
}

function countClocking(
  context: DigestContext,
  key: string,
  clocking: PlacedPresence,
  { total, nonEffective, worked, isReconciled }: ClockedTime,
  frontier: boolean,
): void {
  const { result, employee, worker } = context
  const isWork = !clocking.non_effective_time_clocking
  const lost = isWork ? nonEffective : total
  push_event_to_day(result, worker, key, clocking)
  if (lost) increment(result, worker, key, 'non_effective_hours', lost, frontier)

  if (isWork) {
    addHours(context, key, 'worked_hours', worked, frontier)
    const hasReason = ['regular_schedule', 'international_clocking'].includes(clocking.clocking_reason ?? '')
    // isReconciled alone is not enough, because hours stated on the clocking set it even where the
    // company reconciles nothing.
    if (isReconciled && reconciles(context) && hasReason) {
      addHours(context, key, 'worked_hours_reconcile_breaks', worked, frontier)
    }
  }

  const { company } = employee
  const { project, location_match_in, location_match_out } = clocking
  const entry = {
    key,
    non_effective_hours: lost,
    worked_hours: isWork ? worked.total_hours : 0,
    event: clocking,
  }
  // On a frontier day the buckets are made, but nothing counts in them.
  const counted = frontier ? { key } : entry
  count_in_bucket('projects', result, worker, project_bucket(company, project), counted)
  const location = location_bucket(company, location_match_in, location_match_out)
  count_in_bucket('locations', result, worker, location, counted)

  increment(result, worker, key, 'clocking_count', 1, frontier)
  // Without a stopDate the clocking is still open. The day notes this even on the frontier, the
  // worker's total only inside the window.
  if (clocking.stopDate) return
  worker.days[key].not_clocked_out += 1
  if (!frontier) worker.not_clocked_out += 1
}
