/*
 * Charges an employee's vacation to the days it covers. The span is first lengthened where the
 * policy counts natural days, then each day's flags and the policy valid on that date decide
 * whether the day costs anything. Days that do receive the event and the fraction of a day asked
 * for. Since the flags come from what the day already holds, other leaves, holidays and free days
 * must be recorded before this runs.
 */
import {
  increment,
  maybe_init_day,
  push_event_to_day,
  push_event_to_global,
  run_between_start_and_end,
} from '../aggregation'
import { format_event } from '../events'
import { calculate_flags_for_day, is_free_or_festive } from '../hours'
import { get_policy_with_history } from '../policies'
import { addDays, format_key, is_frontier } from '../time'
import type { AbsenceEntry, QuadrantDayFlags, QuadrantWorker, VacationPolicy } from '../types'
import type { Digest } from './context'
import { increment_regular_or_freestive } from './requestDays'

export const digest_vacations: Digest<AbsenceEntry> = (result, employee, worker, window) => (entry) => {
  if (!entry.start || !entry.end) return
  const event = format_event(entry, worker, employee.company.parametrization)
  const value = fractionOf(entry)
  let isListed = false

  run_between_start_and_end(result, worker, entry.start, lastDay(entry, entry.end, worker), (key, date) => {
    const frontier = is_frontier(key, window)
    maybe_init_day(result, worker, key, frontier)
    if (!takesVacation(calculate_flags_for_day(worker.days[key]), policyOn(date, worker))) return
    push_event_to_day(result, worker, key, event)
    increment_regular_or_freestive(result, worker, key, 'vacation', frontier, value)
    increment(result, worker, key, 'vacations_count', value, frontier)
    isListed ||= !frontier
  })
  // The worker's list gets the event once, and only if some day inside the window was really
  // charged; frontier days alone do not list it.
  if (isListed) push_event_to_global(result, worker, event)
}

function policyOn(date: Date, { calendar_n_contract }: QuadrantWorker): VacationPolicy | undefined {
  return get_policy_with_history('contract_data', calendar_n_contract, date)
}

/** Where vacations are natural days, the free days that follow them belong to them as well. */
function lastDay({ treatAsLaboral }: AbsenceEntry, end: Date, worker: QuadrantWorker): Date {
  if (treatAsLaboral || !policyOn(end, worker)?.is_natural) return end
  let last = end
  // From Friday 12 July the span grows over Saturday 13 and Sunday 14, and stops before the first
  // day that is worked, has no record or falls under another policy.
  for (;;) {
    const next = addDays(last, 1)
    const day = worker.days[format_key(next)]
    if (!day || !is_free_or_festive(day) || !policyOn(next, worker)?.is_natural) return last
    last = next
  }
}

/** Whether such a day costs vacation: other leaves come first, then the policy decides. */
function takesVacation(flags: QuadrantDayFlags, policy: VacationPolicy = {}): boolean {
  // With vacation from 8 to 11 July and sickness on the 10th and 11th, only the 8th and 9th are
  // charged.
  const { sickness, unpaid_leave, personal_matter, absence, compensated, free, festive } = flags
  if (sickness || unpaid_leave || personal_matter || absence || compensated) return false
  // Has to precede the test for natural days, which would otherwise charge the holiday.
  if (festive && policy.count_banking_holiday_as_festive) return false
  if (policy.is_natural) return true
  // By working days, a free day costs nothing even if it is also a holiday; a holiday on a weekday
  // costs only if the policy says so.
  return !free && (!festive || !!policy.count_festive_as_banking_holiday)
}

/** Half a day off takes half a day of vacation; a fraction that is none takes nothing. */
function fractionOf({ fraction }: AbsenceEntry): number {
  if (!fraction) return 1
  const value = fraction.numerator / fraction.denominator
  // 1/2 gives 0.5, while 1/0 and 0/0 give 0, which keeps Infinity and NaN out of the sums.
  return Number.isFinite(value) ? value : 0
}
