import { get_policy_with_history } from '../policies'
import { addDays, diffInDaysBetween, format_key, readDate, startOfDay } from '../time'
import type { PeriodTime, QuadrantAggregation, QuadrantWorker, VacationPolicy } from '../types'
import { number_of } from '../wallClock'

const PERIODS_PER_YEAR: Record<PeriodTime, number> = { year: 1, quarter: 4, month: 12, week: 365 / 7 }
const WORKING_DAYS_PER_MONTH = (365 / 12 / 7) * 5

/** The scheduled hours of a period that vacation and personal matters will take. */
export function net_hours_allowance(worker: QuadrantWorker, period_start: Date, time: PeriodTime): number {
  const { days_count, is_natural } = vacation_policy(worker, period_start)
  const vacation_days = number_of(days_count) * (is_natural ? 5 / 7 : 1)
  const hours = vacation_days * hours_per_day(worker) + personal_matter_hours(worker, period_start)
  return hours / PERIODS_PER_YEAR[time]
}

const vacation_policy = (worker: QuadrantWorker, date: Date): VacationPolicy =>
  get_policy_with_history('contract_data', worker.calendar_n_contract, date) ?? {}

function hours_per_day({ working_period_hours, working_period_unit }: QuadrantWorker): number {
  const hours = number_of(working_period_hours)
  if (!hours) return 8
  if (working_period_unit === 'daily') return hours
  if (working_period_unit === 'week') return hours / 5
  if (working_period_unit === 'monthly') return hours / WORKING_DAYS_PER_MONTH
  return 8
}

/** The hours for personal matters that the employee's policy grants in the year of a date. */
export function personal_matter_hours(worker: QuadrantWorker, date: Date): number {
  const years = worker.calendar_n_contract.personal_matters?.years ?? []
  const entry = years.find(({ year }) => readDate(year)?.getFullYear() === date.getFullYear())
  return (entry?.personal_matters ?? []).reduce((sum, { hours }) => sum + number_of(hours), 0)
}

/** Brings in the overtime that was left over from the year before each of the worker's years. */
export function carry_overtime(worker: QuadrantWorker): void {
  const periods = worker.period ?? {}
  for (const key of Object.keys(periods).sort()) {
    const last_year = `${Number(key.slice(0, 4)) - 1}${key.slice(4)}`
    const carried = number_of(worker.quadrant_balances?.[last_year]?.measured_overtime_hours)
    if (!carried) continue
    const period = periods[key]
    period.original_measured_overtime_hours = period.measured_overtime_hours
    period.measured_overtime_hours += carried
    // What the window itself measured last year is part of what was carried out of it.
    worker.measured_overtime_hours += carried - (periods[last_year]?.measured_overtime_hours || 0)
  }
}

/** The year's scheduled hours less the share of leave that falls to the time the worker is employed in it. */
export function set_net_hours_of_year(worker: QuadrantWorker): void {
  const { min_date, max_date } = worker
  const year_start = new Date(min_date.getFullYear(), 0, 1)
  const period = worker.period?.[format_key(year_start)]
  if (!period) {
    console.log('No period for employee...', year_start, worker._id)
    return
  }
  const year_days = diffInDaysBetween(year_start, new Date(min_date.getFullYear() + 1, 0, 1))
  const window_days = diffInDaysBetween(startOfDay(min_date), addDays(startOfDay(max_date), 1))
  const { days_count, is_natural } = vacation_policy(worker, min_date)
  const counted_days = is_natural ? window_days : period.full_scheduled_days_count

  let leave = 0
  if (counted_days > 0) {
    const hours_per_counted_day = period.full_scheduled_hours / counted_days
    const vacation = number_of(days_count) * (window_days / year_days) * hours_per_counted_day
    const personal =
      personal_matter_hours(worker, min_date) * worked_share(worker, period, window_days, year_days)
    leave = vacation + personal
  }
  period.net_full_scheduled_hours = period.full_scheduled_hours - leave
  worker.net_full_scheduled_hours = period.net_full_scheduled_hours
}

/** The part of the year that was worked; days of a reduced working day weigh less where the policy says so. */
export function worked_share(
  worker: QuadrantWorker,
  { reductions }: QuadrantAggregation,
  window_days: number,
  year_days: number,
) {
  const is_fractionable = worker.calendar_n_contract.personal_matters?.fractionable
  let weighted = 0
  let unreduced = window_days
  for (const [percentage, days] of Object.entries(reductions)) {
    weighted += is_fractionable ? (days * Number(percentage)) / 100 : days
    unreduced -= days
  }
  return (weighted + unreduced) / year_days
}
