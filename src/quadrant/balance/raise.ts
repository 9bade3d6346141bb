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
  for (const { warnings } of [day, result.days[key], worker, result.totals]) warnings.push(warning)
}

/** What a day's flags tell by themselves about today and the days before. */
export function flag_warnings({ flags, is_today }: DayToSquare): QuadrantWarning[] {
  const conditions = {
    worked_on_vacation_or_free: flags.clocked_in && (flags.vacation || flags.free),
    worked_on_sickness: flags.clocked_in && flags.sickness,
    worked_on_absence: flags.clocked_in && (flags.absence || flags.personal_matter || flags.compensated),
    fail_to_clockout: flags.scheduled && !flags.clocked_out && !is_today,
    new_employee: flags.new_employee,
    fire_employee: flags.fire_employee,
    closing_error: flags.closing_error,
  }
  return Object.entries(conditions).flatMap(([type, holds]) => (holds ? { type } : []))
}
