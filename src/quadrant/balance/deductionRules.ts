import { multiply_obj } from '../hours'
import type { QuadrantAggregation, SubstractRule } from '../types'
import { number_of } from '../wallClock'
import { in_seconds } from './day'

/**
 * Takes off what the schedules' rules deduct from a day that reached their limit. Only this day's own record
 * changes: the worker's sums feel it through the balance.
 */
export function apply_deduction_rules(day: QuadrantAggregation): void {
  for (const schedule of day.schedules) {
    const rule = schedule.day?.substract_rule
    if (!number_of(rule?.amount)) continue
    const worked = day.worked_hours
    const left = hours_left(rule as SubstractRule, worked, day.scheduled_hours)
    if (left === worked) continue
    day.worked_hours = left
    if (worked !== 0) day.worked_hours_detail = multiply_obj(day.worked_hours_detail, left / worked)
  }
}

function hours_left({ amount, limit, excess_discount }: SubstractRule, worked: number, scheduled: number) {
  const limit_hours = number_of(limit?.hours) + number_of(limit?.minutes) / 60
  if (in_seconds(worked) >= in_seconds(limit_hours))
    return Math.max(worked - Math.max(number_of(amount), 0) / 60, 0)
  return excess_discount && worked > scheduled ? scheduled : worked
}
