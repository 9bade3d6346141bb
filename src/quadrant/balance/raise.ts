import { append } from '../aggregation'
import { mongoObjectId } from '../filters'
import { format_key_classic } from '../time'
import type { QuadrantWarning } from '../types'
import type { DayToSquare } from './day'

/** Puts a warning on the worker's day and on everything that day counts in, unless the filter mutes its type. */
export function raise_warning(context: DayToSquare, warning: QuadrantWarning): void {
  const { result, filter, worker, key, date, day } = context
  if (filter.alerts?.[warning.type]) return
  warning._id = mongoObjectId()
  warning.date = format_key_classic(date)
  warning.employee_full_name = worker.employee_full_name
  for (const record of [day, result.days[key], worker, result.totals]) append(record, 'warnings', warning)
}

/** Raises what a day's flags tell by themselves about today and the days before. */
export function raise_flag_warnings(context: DayToSquare): void {
  const { day, flags, is_today, now } = context
  const raise = (type: string) => raise_warning(context, { type })
  if (flags.clocked_in) {
    if (flags.vacation || flags.free) raise('worked_on_vacation_or_free')
    if (flags.sickness) raise('worked_on_sickness')
    if (flags.absence || flags.personal_matter || flags.compensated) raise('worked_on_absence')
  }
  // Whoever works past midnight clocks out when his shift ends.
  const is_over = !is_today && !day.schedules.some(({ end }) => end && end > now)
  if (flags.scheduled && !flags.clocked_out && is_over) raise('fail_to_clockout')
  if (flags.new_employee) raise('new_employee')
  if (flags.fire_employee) raise('fire_employee')
  if (flags.closing_error) raise('closing_error')
}
