import { addDays, diffInMinutes, format_key } from '../time'
import type { DayDescriptor, QuadrantEvent } from '../types'
import type { ClockedDay } from './clockedDay'
import { is_next_day, place } from './placing'

/** Compares the first arrival and the last departure of a day with its schedules as a whole. */
export function check_day(day: ClockedDay): void {
  const { schedules, clockings, tell } = day
  const first = schedules[0]?.day
  const last = schedules[schedules.length - 1]?.day
  if (!first || !last || schedules.some((schedule) => !schedule.day?.start || !schedule.day.end)) {
    console.error('Error bad schedule, creating dummy warning..')
    return tell('bad_schedule', { minutes: 0 })
  }
  if (clockings.length === 0) {
    console.error('Error bad clocking, creating dummy warning..')
    return tell('bad_clocking', { minutes: 0 })
  }
  if (schedules.some((schedule) => schedule.total_flex)) return

  // Whoever is still at work has not left late or early.
  const departure = clockings[clockings.length - 1].end
  const is_at_work = clockings.some((clocking) => is_running(clocking, day.now))
  if (departure && !is_at_work) check_departure(day, last, departure)
  if (clockings[0].start) check_arrival(day, first, clockings[0].start)
}

const is_running = ({ stopDate, end }: QuadrantEvent, now: Date) =>
  !stopDate && !!end && format_key(end) === format_key(now)

function check_departure(day: ClockedDay, { start, end, flex_end }: DayDescriptor, left: Date): void {
  const last_date = is_next_day(end, start) ? addDays(day.date, 1) : day.date
  const planned = place(last_date, end) as Date
  const check_late = () => tell_minutes(day, 'late_out_of_work', planned, left, left)
  const early = format_key(day.date) === format_key(day.now) ? 'resting' : 'early_out_of_work'

  if (!flex_end) check_late()
  tell_minutes(day, early, left, place(last_date, flex_end) ?? planned, left)
  if (flex_end) check_late()
}

function check_arrival(day: ClockedDay, { start, flex_start }: DayDescriptor, arrived: Date): void {
  const planned = place(day.date, start) as Date
  const check_early = () => tell_minutes(day, 'early_to_work', arrived, planned, arrived)

  if (flex_start) check_early()
  tell_minutes(day, 'late_to_work', place(day.date, flex_start) ?? planned, arrived, arrived)
  if (!flex_start) check_early()
}

/** Tells a deviation when more minutes than tolerated lie between the two moments. */
function tell_minutes(day: ClockedDay, type: string, from: Date, to: Date, timestamp: Date): void {
  const minutes = diffInMinutes(from, to)
  if (minutes > day.schedule_tolerance) day.tell(type, { minutes, timestamp, ts_type: 'client' })
}
