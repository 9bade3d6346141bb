import { calculate_break_durations_hours, calculate_omit_break_duration_hours } from '../hours'
import {
  calculate_clocked_breaks,
  diffInMinutes,
  filter_no_overlap,
  format_key,
  isAfterMinutes,
  isBeforeMinutes,
  sum_durations,
} from '../time'
import type { ClockableBreak, ClockedBreak, QuadrantEvent, QuadrantSchedule, QuadrantWarning } from '../types'
import { add_minutes, place } from './placing'

interface DayOfClockings {
  date: Date
  now: Date
  clockings: QuadrantEvent[]
  clocked_breaks: ClockedBreak[]
  /** Most differences need another schedule on the day: with one alone, the day as a whole tells them. */
  has_several: boolean
  schedule_tolerance: number
  break_tolerance: number
}

/** Compares the clockings with each schedule of the day on its own, and with its breaks. */
export function check_schedules(
  date: Date,
  schedules: QuadrantSchedule[],
  clockings: QuadrantEvent[],
  schedule_tolerance: number,
  break_tolerance: number,
): QuadrantWarning[] {
  const working = schedules.filter((schedule) => !schedule.availability)
  const now = new Date()
  const context: DayOfClockings = {
    date,
    now,
    clockings,
    clocked_breaks: calculate_clocked_breaks(clockings, now),
    has_several: working.length > 1,
    schedule_tolerance,
    break_tolerance,
  }
  const warnings = working.flatMap((schedule) => {
    measure_schedule(schedule, context)
    return [...check_breaks(schedule, context), ...check_times(schedule, context)]
  })
  const spans_several = clockings.some(
    (clocking) => working.filter((schedule) => schedule.clockings?.includes(clocking)).length > 1,
  )
  return spans_several ? [...warnings, { type: 'clocking_spans_multiple_schedules' }] : warnings
}

/** Places the schedule on its date and gathers what was clocked in it. */
function measure_schedule(schedule: QuadrantSchedule, context: DayOfClockings): void {
  const { date, now, schedule_tolerance } = context
  const { start, end, flex_start, flex_end, breaks = [] } = schedule.day ?? {}
  const first = place(date, start)
  const last = place(date, end, start)
  const merged_day = {
    start: first,
    end: last,
    flex_start: place(date, flex_start, start) ?? first,
    flex_end: place(date, flex_end, start) ?? last,
  }
  const latest_start = merged_day.flex_start
  schedule.merged_day = merged_day
  schedule.started = !!latest_start && isAfterMinutes(now, add_minutes(latest_start, schedule_tolerance))

  const break_duration = in_minutes(calculate_break_durations_hours(breaks))
  const omit_break_duration = in_minutes(calculate_omit_break_duration_hours(breaks, !!schedule.omit_breaks))
  const whole = first && last ? diffInMinutes(first, last) : 0
  schedule.break_duration = break_duration
  schedule.omit_break_duration = omit_break_duration
  schedule.scheduled_duration = whole - break_duration + omit_break_duration

  const overlaps = filter_no_overlap(merged_day)
  schedule.clockings = context.clockings.filter(overlaps)
  schedule.clocked_breaks = context.clocked_breaks.filter(overlaps)
  schedule.clocked_duration = sum_durations(schedule.clockings)
  schedule.clockable_breaks = clockable_breaks(schedule, date)
}

const in_minutes = (hours: number) => Math.round(hours * 60)

/** The breaks that have to be clocked, each with the times between which it may be taken. */
function clockable_breaks(
  { day, omit_breaks, clocked_breaks = [] }: QuadrantSchedule,
  date: Date,
): ClockableBreak[] {
  if (omit_breaks) return []
  return (day?.breaks ?? []).flatMap(({ start, end, omit_break, duration = 0 }) => {
    if (!start || !end || omit_break) return []
    const earliest = place(date, start)
    const latest = place(date, end, start)
    const taken = clocked_breaks.filter(filter_no_overlap({ start: earliest, end: latest }))
    return {
      start: earliest,
      end: add_minutes(earliest, duration),
      flex_start: add_minutes(latest, -duration),
      flex_end: latest,
      duration,
      clocked_breaks: taken,
      clocked_duration: sum_durations(taken),
    }
  })
}

function check_breaks(schedule: QuadrantSchedule, { break_tolerance }: DayOfClockings): QuadrantWarning[] {
  if (schedule.total_flex) return []
  return (schedule.clockable_breaks ?? []).flatMap((clockable_break) =>
    break_deviations(clockable_break, !!schedule.started, break_tolerance).map((type) => ({
      type,
      schedule_id: schedule._id,
      clockable_break,
    })),
  )
}

function break_deviations(planned: ClockableBreak, has_started: boolean, tolerance: number): string[] {
  const { clocked_breaks = [], clocked_duration = 0, duration } = planned
  const first = clocked_breaks[0]
  const last = clocked_breaks[clocked_breaks.length - 1]
  if (!first) return has_started ? ['break_not_clocked'] : []
  return names_of({
    break_interrupted: clocked_breaks.length > 1,
    break_started_early: isBeforeMinutes(add_minutes(first.start, tolerance), planned.start),
    break_started_late: isAfterMinutes(add_minutes(first.start, -tolerance), planned.flex_start),
    ...(!last.ongoing && {
      break_finished_early: isBeforeMinutes(add_minutes(last.end, tolerance), planned.end),
      break_finished_late: isAfterMinutes(add_minutes(last.end, -tolerance), planned.flex_end),
      too_little_break: clocked_duration + tolerance < duration,
      too_much_break: clocked_duration > duration + tolerance,
    }),
  })
}

const names_of = (conditions: Record<string, boolean | undefined>): string[] =>
  Object.keys(conditions).filter((type) => conditions[type])

function check_times(schedule: QuadrantSchedule, context: DayOfClockings): QuadrantWarning[] {
  if (!context.has_several) return []
  const types = schedule.clockings?.length
    ? names_of({ ...time_deviations(schedule, context), ...duration_deviations(schedule, context) })
    : names_of({ fail_to_clock_schedule: schedule.started })
  return types.map((type) => ({ type, schedule_id: schedule._id }))
}

function time_deviations(schedule: QuadrantSchedule, context: DayOfClockings): Record<string, boolean> {
  const { merged_day = {}, clockings = [], total_flex } = schedule
  const { start, end, flex_start, flex_end } = merged_day
  const arrival = clockings[0].start
  if (total_flex || !start || !end || !flex_start || !flex_end || !arrival) return {}

  const tolerance = context.schedule_tolerance
  const last = clockings[clockings.length - 1]
  // Who has not clocked out has not left.
  const departure = last.stopDate ? last.end : undefined
  const is_resting =
    format_key(context.date) === format_key(context.now) &&
    last === context.clockings[context.clockings.length - 1]
  return {
    early_to_schedule: isBeforeMinutes(add_minutes(arrival, tolerance), start),
    late_to_schedule: isAfterMinutes(add_minutes(arrival, -tolerance), flex_start),
    ...(departure && {
      [is_resting ? 'resting' : 'early_out_of_schedule']: isBeforeMinutes(
        add_minutes(departure, tolerance),
        flex_end,
      ),
      late_out_of_schedule: isAfterMinutes(add_minutes(departure, -tolerance), end),
    }),
  }
}

function duration_deviations(schedule: QuadrantSchedule, context: DayOfClockings): Record<string, boolean> {
  const { clocked_duration = 0, scheduled_duration = 0 } = schedule
  return {
    clocked_less_than_scheduled: clocked_duration + context.schedule_tolerance < scheduled_duration,
    clocked_more_than_scheduled: clocked_duration - context.schedule_tolerance > scheduled_duration,
  }
}
