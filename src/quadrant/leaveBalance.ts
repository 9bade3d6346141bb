import { build } from './builder'
import { personal_matter_hours, worked_share } from './grouping/netHours'
import { addDays, diffInDaysBetween, format_key, startOfDay } from './time'
import type { AbsenceEntry, Calendar, QuadrantCompany, QuadrantEmployee, QuadrantWorker } from './types'

/** Hours for personal matters: those that the company grants, those that fall to the employee, and those left. */
export interface PersonalMatterBalance {
  days_company: number
  days_employee: number
  pending_eoy: number
}

/**
 * The employee's leave from the beginning of the year up to a date. A request that is being filed or changed counts as
 * given, in place of its stored form.
 */
export function leave_account(
  { presences: _, ...employee }: QuadrantEmployee,
  company: QuadrantCompany,
  until: Date,
  calendars: Calendar[],
  request?: AbsenceEntry,
): QuadrantWorker {
  const others = (employee.absences ?? []).filter(
    ({ request_id }) => !request?.request_id || request_id !== request.request_id,
  )
  const dates = { $gte: new Date(until.getFullYear(), 0, 1), $lte: until }
  const { workers } = build(
    { ...employee, absences: request ? [...others, request] : others },
    company,
    { dates, omit_start_clocking_from: true },
    calendars,
  )
  return workers[0]
}

/** How many days of its year the account covers: those up to its end on which the employee belongs to the company. */
export function days_employed({ min_date, max_date }: QuadrantWorker): { employed: number; of_year: number } {
  const year = min_date.getFullYear()
  return {
    employed: diffInDaysBetween(startOfDay(min_date), addDays(startOfDay(max_date), 1)),
    of_year: diffInDaysBetween(new Date(year, 0, 1), new Date(year + 1, 0, 1)),
  }
}

export function personal_matter_balance(worker: QuadrantWorker): PersonalMatterBalance {
  const { employed, of_year } = days_employed(worker)
  const days_company = personal_matter_hours(worker, worker.min_date)
  const days_employee = days_company * worked_share(worker, worker, employed, of_year)
  return { days_company, days_employee, pending_eoy: days_employee - hours_taken(worker) }
}

/** A whole day off takes the hours that were planned for it. */
function hours_taken({
  days,
  min_date,
  max_date,
  personal_matter_hours: by_the_hour,
}: QuadrantWorker): number {
  const [first, last] = [min_date, max_date].map((date) => format_key(date))
  return Object.entries(days).reduce(
    (sum, [key, { personal_matter_count, full_scheduled_hours }]) =>
      personal_matter_count && key >= first && key <= last ? sum + full_scheduled_hours : sum,
    by_the_hour,
  )
}
