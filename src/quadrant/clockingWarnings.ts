import type { ClockedDay } from './clockingWarnings/clockedDay'
import { check_day } from './clockingWarnings/dayLevel'
import { place } from './clockingWarnings/placing'
import { check_schedules } from './clockingWarnings/scheduleLevel'
import { parse_key, sort_by_start_end_fn } from './time'
import type { QuadrantAggregation, QuadrantEvent, QuadrantSchedule, QuadrantWarning } from './types'

/** Where the clockings of a day differ from its schedules, beyond the tolerances in minutes. */
export function check_clockings(
  day: QuadrantAggregation,
  schedule_tolerance: number,
  break_tolerance: number,
): QuadrantWarning[] {
  const date = parse_key(day.key)
  if (!date) return []
  const warnings: QuadrantWarning[] = []
  if (day.schedules.length > 1) day.schedules = in_order_of_end(day.schedules, date)
  const clocked_day: ClockedDay = {
    date,
    now: new Date(),
    schedules: day.schedules,
    clockings: in_order(day.events.filter((event) => event.type === 'clocking')),
    schedule_tolerance,
    break_tolerance,
    tell(type, about) {
      if (!warnings.some((warning) => warning.type === type)) warnings.push({ type, ...about })
    },
  }
  check_day(clocked_day)
  check_schedules(clocked_day)
  return warnings
}

/** Clockings nearly always come in order, and sorting costs more than looking. */
function in_order(clockings: QuadrantEvent[]): QuadrantEvent[] {
  const is_sorted = clockings.every((item, i) => i === 0 || sort_by_start_end_fn(clockings[i - 1], item) <= 0)
  return is_sorted ? clockings : clockings.sort(sort_by_start_end_fn)
}

/** A shift's times have their date, those of a weekly schedule an arbitrary one: they are placed on the same day. */
function in_order_of_end(schedules: readonly QuadrantSchedule[], date: Date): QuadrantSchedule[] {
  return schedules
    .map((schedule) => ({ schedule, end: place(date, schedule.day?.end, schedule.day?.start) }))
    .sort(sort_by_start_end_fn)
    .map(({ schedule }) => schedule)
}
