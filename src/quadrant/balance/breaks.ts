import { aggregate_hours, increment_hours, init_hours_detail } from '../aggregation'
import {
  divide_obj_vectorial,
  max_out_fields,
  min_out_fields,
  multiply_obj,
  multiply_obj_vectorial,
} from '../hours'
import type { HoursDetail } from '../types'
import { in_seconds, type DayToSquare } from './day'

const NONE = init_hours_detail()
const WHOLE = init_hours_detail(1)

/** Breaks that count as work are credited in the measure in which the day was worked. */
export function credit_added_breaks(context: DayToSquare): void {
  const { day, flags } = context
  if (!(day.add_break_hours > 0) || day.virtual_clocking_count !== 0) return
  const credit = breaks_share(context, day.add_break_hours_detail)
  if (flags.clocked_in) change_worked_hours(context, credit)
}

/** Breaks that are taken without clocking out come off the worked hours, in the same measure. */
export function deduct_omitted_breaks(context: DayToSquare): void {
  const { day } = context
  if (!(day.omit_break_hours > 0) || day.virtual_clocking_count !== 0) return
  const deduction = breaks_share(context, day.omit_break_hours_detail, day.worked_hours_detail)
  change_worked_hours(context, multiply_obj(deduction, -1))
}

function change_worked_hours({ result, worker, key }: DayToSquare, hours: HoursDetail): void {
  increment_hours(result, worker, key, 'worked_hours', 'worked_hours_detail', hours)
}

/** The part of the breaks that the worked hours bear out, never more than the cap. */
function breaks_share(context: DayToSquare, breaks: HoursDetail, cap?: HoursDetail): HoursDetail {
  const { day, settings } = context
  const reference = aggregate_hours(breaks, day.scheduled_hours_detail) as HoursDetail
  const ratio = settings.substract_full_breaks
    ? WHOLE
    : min_out_fields(max_out_fields(divide_obj_vectorial(day.worked_hours_detail, reference), WHOLE), NONE)
  const capped = (hours: HoursDetail) => (cap ? max_out_fields(hours, cap) : hours)

  const share = capped(multiply_obj_vectorial(ratio, breaks))
  if (!reference.unassigned_hours) return share
  if (!may_count_untimed_breaks(context)) return NONE
  return capped(spread(share, ratio.total_hours * (breaks.unassigned_hours ?? 0), day.worked_hours_detail))
}

/** Gives untimed break hours the categories that the worked hours have. */
function spread(share: HoursDetail, hours: number, worked: HoursDetail): HoursDetail {
  const regular = worked.day_hours + worked.night_hours
  const festive = worked.day_festive + worked.night_festive
  if (regular > 0) {
    return {
      ...share,
      day_hours: share.day_hours + (hours * worked.day_hours) / regular,
      night_hours: share.night_hours + (hours * worked.night_hours) / regular,
    }
  }
  if (!(festive > 0)) return share
  return {
    ...share,
    day_festive: share.day_festive + (hours * worked.day_festive) / festive,
    night_festive: share.night_festive + (hours * worked.night_festive) / festive,
  }
}

/** Breaks without a fixed time count only on days long enough, or when somebody worked late enough. */
function may_count_untimed_breaks({ day, settings }: DayToSquare): boolean {
  const least_hours = settings.substract_after_duration || 0
  const is_late_enough = day.after_time_regular_clocking_count !== 0
  const asks_for_late_clocking = settings.substract_after_time && day.international_clocking_count === 0
  if (asks_for_late_clocking && !is_late_enough) return false
  if (!least_hours) return true
  const worked = settings.reconcile_clocking_schedule ? day.worked_hours_reconcile_breaks : day.worked_hours
  return in_seconds(worked) >= in_seconds(least_hours)
}
