import { addDays, diffInMinutes, format_key } from '../time'
import type { QuadrantEvent, QuadrantSchedule, QuadrantWarning } from '../types'
import { is_next_day, place } from './placing'

/** Compares the first arrival and the last departure of a day with its schedules as a whole. */
export function check_day(
  date: Date,
  schedules: QuadrantSchedule[],
  clockings: QuadrantEvent[],
  tolerance: number,
): QuadrantWarning[] {
  const now = new Date()
  const scheduled = schedules.flatMap((schedule) => schedule_bounds(date, schedule))
  const clocked = clockings.flatMap((clocking) => clocking_bounds(clocking, now))
  const warnings: QuadrantWarning[] = []

  if (scheduled.length === 0 || scheduled.length % 2 !== 0) {
    console.error('Error bad schedule, creating dummy warning..')
    warnings.push({ type: 'bad_schedule', minutes: 0 })
  } else if (clocked.length === 0) {
    console.error('Error bad clocking, creating dummy warning..')
    warnings.push({ type: 'bad_clocking', minutes: 0 })
  }
  if (scheduled.length === 0 || clocked.length === 0) return warnings
  if (schedules.some((schedule) => schedule.total_flex)) return warnings

  // With an odd number somebody is still at work.
  if (clocked.length % 2 === 0) {
    const is_today = format_key(date) === format_key(now)
    warnings.push(
      ...check_departure(clocked[clocked.length - 1], scheduled[scheduled.length - 1], tolerance, is_today),
    )
  }
  return [...warnings, ...check_arrival(clocked[0], scheduled[0], tolerance)]
}

interface Bound {
  time: Date
  flex?: Date
}

function schedule_bounds(date: Date, { day }: QuadrantSchedule): Bound[] {
  if (!day) return []
  const start = place(date, day.start)
  const last_date = is_next_day(day.end, day.start) ? addDays(date, 1) : date
  const end = place(last_date, day.end)
  const bounds: Bound[] = []
  if (start) bounds.push({ time: start, flex: place(date, day.flex_start) })
  if (end) bounds.push({ time: end, flex: place(last_date, day.flex_end) })
  return bounds
}

function clocking_bounds({ start, end, stopDate }: QuadrantEvent, now: Date): Date[] {
  const is_running = !stopDate && end && format_key(end) === format_key(now)
  return [start, is_running ? undefined : end].filter((bound): bound is Date => !!bound)
}

function check_departure(
  last: Date,
  { time, flex }: Bound,
  tolerance: number,
  is_today: boolean,
): QuadrantWarning[] {
  const early: Deviation = [is_today ? 'resting' : 'early_out_of_work', diffInMinutes(last, flex ?? time)]
  const late: Deviation = ['late_out_of_work', diffInMinutes(time, last)]
  return deviations(flex ? [early, late] : [late, early], last, tolerance)
}

function check_arrival(first: Date, { time, flex }: Bound, tolerance: number): QuadrantWarning[] {
  const early: Deviation = ['early_to_work', diffInMinutes(first, time)]
  const late: Deviation = ['late_to_work', diffInMinutes(flex ?? time, first)]
  return deviations(flex ? [early, late] : [late, early], first, tolerance)
}

type Deviation = [type: string, minutes: number]

const deviations = (found: Deviation[], timestamp: Date, tolerance: number): QuadrantWarning[] =>
  found
    .filter(([, minutes]) => minutes > tolerance)
    .map(([type, minutes]) => ({ type, minutes, timestamp, ts_type: 'client' }))
