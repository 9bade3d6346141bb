import { merge_tz } from '../time'
import type { QuadrantSchedule } from '../types'
import type { DayToSquare } from './day'

/** Says of today's schedules which have started and which run now. True once one of them has started. */
export function mark_duty({ day, date, now }: DayToSquare): boolean {
  let has_started = false
  for (const schedule of day.schedules) {
    const has_passed = (time: Date | undefined) =>
      time instanceof Date && merge_tz(date, time, schedule.tz) < now
    const { start, end, flex_start, flex_end } = schedule.day ?? {}
    schedule.schedule_started = has_passed(start)
    schedule.schedule_finished = has_passed(end)
    schedule.flex_schedule_started = has_passed(flex_start)
    schedule.flex_schedule_finished = has_passed(flex_end)
    has_started ||= schedule.schedule_started

    if (schedule.schedule_started && !schedule.schedule_finished) schedule.on_duty = true
    if (schedule.flex_schedule_started && !schedule.flex_schedule_finished) schedule.flex_on_duty = true
    if (!is_running(schedule)) continue
    day.on_duty = true
    if (start) day.duty_started = merge_tz(date, start, schedule.tz)
  }
  return has_started
}

const is_running = ({ on_duty, flex_on_duty }: QuadrantSchedule) => on_duty || flex_on_duty
