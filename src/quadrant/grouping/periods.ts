/*
 * Finds the first day of a date's week, month, quarter or year and uses its key to sum days into
 * periods. Net hours come after all of a worker's days, since they start from the summed scheduled
 * hours. For years, carried overtime follows, and the net hours of min_date's year are worked out
 * anew.
 */
import { maybe_init_period, sum_aggregations } from '../aggregation'
import { addDays, format_key, parse_key } from '../time'
import type { PeriodTime, QuadrantResult, QuadrantWorker } from '../types'
import { carry_overtime, net_hours_allowance, set_net_hours_of_year } from './netHours'

/** The first day of the period that a date belongs to. */
export function period_start(date: Date, time: PeriodTime): Date {
  const [year, month] = [date.getFullYear(), date.getMonth()]
  if (time === 'year') return new Date(year, 0, 1)
  // Months count from 0: May is 4, 4 % 3 is 1, so its quarter starts at month 3, April.
  if (time === 'quarter') return new Date(year, month - (month % 3), 1)
  if (time === 'month') return new Date(year, month, 1)
  const monday = new Date(year, month, date.getDate())
  // Sunday is 0 in getDay, so it goes back (0 + 6) % 7 = 6 days: 10 March 2024 gives 4 March.
  return addDays(monday, -((monday.getDay() + 6) % 7))
}

/** The period key of a day key. */
export function period_key(day_key: string, time: PeriodTime): string {
  return format_key(period_start(parse_key(day_key) as Date, time))
}

/** Sums every worker's days into periods, his own and those of the run. */
export function group_by_period(result: QuadrantResult, time: PeriodTime): void {
  for (const worker of result.workers) {
    for (const [day_key, day] of Object.entries(worker.days)) {
      const key = period_key(day_key, time)
      maybe_init_period(result, worker, key)
      sum_aggregations(result.period![key], day)
      sum_aggregations(worker.period![key], day)
    }
    set_net_hours(worker, time)
    if (time !== 'year') continue
    carry_overtime(worker)
    set_net_hours_of_year(worker)
  }
}

function set_net_hours(worker: QuadrantWorker, time: PeriodTime): void {
  for (const [key, period] of Object.entries(worker.period ?? {})) {
    const allowance = net_hours_allowance(worker, parse_key(key) as Date, time)
    period.net_full_scheduled_hours = period.full_scheduled_hours - allowance
  }
}
