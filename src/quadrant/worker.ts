import { increment } from './aggregation'
import { square_worker } from './balance'
import { digest_presences } from './digests/clockings'
import {
  digest_absences_partial,
  digest_absences_total,
  digest_covid,
  digest_custom_vek_partial,
  digest_custom_vek_total,
  digest_overtime,
  digest_personal_matters_partial,
  digest_personal_matters_total,
  digest_remoting_partial,
  digest_remoting_total,
  digest_sickness,
  digest_unpaid_leaves_partial,
  digest_unpaid_leaves_total,
  digest_vacations,
} from './digests/requests'
import { digest_delete_shift, digest_regular_schedule, digest_shift } from './digests/schedules'
import { digest_delete_sequence, digest_sequence } from './digests/sequences'
import { digest_incidences, digest_unavailabilities } from './digests/unavailabilities'
import { date_range_filter, format_key, is_valid } from './time'
import type {
  Calendar,
  DigestWindow,
  QuadrantEmployeeInput,
  QuadrantFilter,
  QuadrantResult,
  QuadrantWorker,
  ShiftSequence,
} from './types'
import type { FestiveTitles } from './windowHolidays'
import { gather_clockings } from './worker/clockings'
import { digest_worker_hours } from './worker/contractHours'
import { digest_employment_periods, gap_sequences } from './worker/employment'
import { gather_incidences } from './worker/incidences'
import { create_worker } from './worker/record'
import { sort_requests } from './worker/requests'
import { digest_festives, digest_free_days } from './worker/restDays'
import { employment_window } from './worker/window'

/** The account of one employee, counted into the result as well. */
export function digest_worker(
  employee: QuadrantEmployeeInput,
  filter: QuadrantFilter,
  result: QuadrantResult,
  resolved_calendars: Record<string, Calendar>,
  festive_titles: FestiveTitles,
): QuadrantWorker {
  const employment = employment_window(employee, filter)
  const { window, starts_contract, ends_contract } = employment
  const worker = create_worker(employee, employment, resolved_calendars)

  if (starts_contract) increment(result, worker, format_key(window.$gte), 'start_contract', 1)
  if (ends_contract) increment(result, worker, format_key(window.$lte), 'end_contract', 1)
  digest_employment_periods(result, employee, worker, window)
  digest_worker_hours(result, employee, worker, window, filter)
  if (!filter.types?.festive) digest_festives(result, worker, window, festive_titles)
  if (!filter.types?.free) digest_free_days(result, worker, window)
  digest_items(employee, filter, result, worker, window)

  delete worker.days[window.frontier_gte_key]
  delete worker.days[window.frontier_lte_key]
  drop_earlier_days(worker, window)
  square_worker(result, worker, filter, employee)
  return worker
}

/** What began before the window and reaches into it has left its first day, of which nothing is owed here. */
function drop_earlier_days({ days }: QuadrantWorker, { frontier_gte_key }: DigestWindow): void {
  for (const key of Object.keys(days)) {
    // Keys come in order. The end of a contract counts on its day, wherever that is.
    if (key >= frontier_gte_key) return
    if (!days[key].end_contract) delete days[key]
  }
}

/**
 * The order matters: whole-day requests decide whether a day's schedules count, and clockings and requests for
 * some hours are measured against those schedules.
 */
function digest_items(
  employee: QuadrantEmployeeInput,
  filter: QuadrantFilter,
  result: QuadrantResult,
  worker: QuadrantWorker,
  window: DigestWindow,
): void {
  const context = [result, employee, worker, window] as const
  const requests = sort_requests(employee, filter, window, worker.tz)

  employee.unavailabilities?.forEach(digest_unavailabilities(...context))
  requests.sickness.forEach(digest_sickness(...context))
  requests.absences.forEach(digest_absences_total(...context))
  requests.unpaid_leaves.forEach(digest_unpaid_leaves_total(...context))
  requests.personal_matters.forEach(digest_personal_matters_total(...context))
  requests.vacations.forEach(digest_vacations(...context))
  requests.remoting.forEach(digest_remoting_total(...context))
  requests.custom_vek.forEach(digest_custom_vek_total(...context))

  if (!filter.types?.presence) {
    digest_schedules(result, employee, worker, window)
    gather_clockings(employee, worker, window).forEach(digest_presences(...context))
  }

  requests.remoting.forEach(digest_remoting_partial(...context))
  requests.custom_vek.forEach(digest_custom_vek_partial(...context))
  requests.absences.forEach(digest_absences_partial(...context))
  requests.personal_matters.forEach(digest_personal_matters_partial(...context))
  requests.unpaid_leaves.forEach(digest_unpaid_leaves_partial(...context))
  requests.covid.forEach(digest_covid(...context))
  requests.overtime.forEach(digest_overtime(...context))
  if (filter.transform_mode === 'incidences') {
    gather_incidences(employee, window, worker.tz).forEach(digest_incidences(...context))
  }
}

function digest_schedules(
  result: QuadrantResult,
  employee: QuadrantEmployeeInput,
  worker: QuadrantWorker,
  window: DigestWindow,
): void {
  const is_in_window = date_range_filter({ $gte: window.frontier_gte, $lte: window.frontier_lte })
  const bounded = (sequences: ShiftSequence[] = []) =>
    sequences.map((sequence) => with_bounds(sequence, window)).filter(is_in_window)
  const shifts = employee.shifts?.filter(is_in_window) ?? []
  const sequences = [...bounded(employee.sequences), ...gap_sequences(employee)]
  const context = [result, employee, worker, sequences, shifts, window] as const

  const { schedule } = worker.calendar_n_contract
  if (schedule && is_valid(schedule, window)) digest_regular_schedule(...context)(schedule)
  shifts.forEach(digest_shift(...context))
  sequences.forEach(digest_sequence(...context))
  employee.deleted_shifts?.filter(is_in_window).forEach(digest_delete_shift(...context))
  bounded(employee.deleted_sequences).forEach(digest_delete_sequence(...context))
}

/** An open sequence lasts as long as the window; the cycle still begins where it was stored. */
function with_bounds(sequence: ShiftSequence, window: DigestWindow): ShiftSequence {
  sequence.original_start = sequence.start
  sequence.original_end = sequence.end
  sequence.start ??= window.frontier_gte
  sequence.end ??= window.frontier_lte
  return sequence
}
