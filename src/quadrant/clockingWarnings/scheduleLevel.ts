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
import type { ClockableBreak, ClockedBreak, QuadrantEvent, QuadrantSchedule } from '../types'
import type { ClockedDay } from './clockedDay'
import { add_minutes, place } from './placing'

/** Compares the clockings with each schedule of the day on its own, and with its breaks. */
export function check_schedules(day: ClockedDay): void {
  const { clockings, now, tell } = day
  const schedules = day.schedules.filter((schedule) => !schedule.availability)
  const breaks = calculate_clocked_breaks(clockings, now)
  for (const schedule of schedules) {
    measure_schedule(schedule, day, breaks)
    if (!schedule.total_flex) check_breaks(schedule, day)
    // With one schedule alone, the day as a whole tells these.
    if (schedules.length > 1) check_times(schedule, day)
  }
  const spans_several = (clocking: QuadrantEvent) =>
    schedules.filter((schedule) => schedule.clockings?.includes(clocking)).length > 1
  if (schedules.length > 1 && clockings.some(spans_several)) tell('clocking_spans_multiple_schedules')
}

/** Places the schedule on its date and gathers what was clocked in it. */
function measure_schedule(schedule: QuadrantSchedule, day: ClockedDay, clocked_breaks: ClockedBreak[]): void {
  const { date, now, schedule_tolerance } = day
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
  schedule.clockings = day.clockings.filter(overlaps)
  schedule.clocked_breaks = clocked_breaks.filter(overlaps)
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
    const earliest = place(date, start)
    const latest = place(date, end, start)
    if (!earliest || !latest || omit_break) return []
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

function check_breaks(schedule: QuadrantSchedule, { tell, break_tolerance: tolerance }: ClockedDay): void {
  for (const clockable_break of schedule.clockable_breaks ?? []) {
    const { start, end, flex_start, flex_end, duration } = clockable_break
    const { clocked_breaks = [], clocked_duration = 0 } = clockable_break
    const about = { schedule_id: schedule._id, clockable_break }
    const first = clocked_breaks[0]
    const last = clocked_breaks[clocked_breaks.length - 1]
    if (!first) {
      if (schedule.started) tell('break_not_clocked', about)
      continue
    }
    if (first !== last) tell('break_interrupted', about)
    if (is_before(first.start, start, tolerance)) tell('break_started_early', about)
    if (is_after(first.start, flex_start, tolerance)) tell('break_started_late', about)
    if (last.ongoing) continue
    if (is_before(last.end, end, tolerance)) tell('break_finished_early', about)
    if (is_after(last.end, flex_end, tolerance)) tell('break_finished_late', about)
    if (clocked_duration + tolerance < duration) tell('too_little_break', about)
    if (clocked_duration > duration + tolerance) tell('too_much_break', about)
  }
}

function check_times(schedule: QuadrantSchedule, day: ClockedDay): void {
  const { tell, schedule_tolerance: tolerance } = day
  const { clockings = [], clocked_duration = 0, scheduled_duration = 0 } = schedule
  const about = { schedule_id: schedule._id }
  if (clockings.length === 0) {
    if (schedule.started) tell('fail_to_clock_schedule', about)
    return
  }
  if (!schedule.total_flex) check_presence(schedule, clockings, day)
  if (clocked_duration + tolerance < scheduled_duration) tell('clocked_less_than_scheduled', about)
  if (clocked_duration - tolerance > scheduled_duration) tell('clocked_more_than_scheduled', about)
}

function check_presence(schedule: QuadrantSchedule, clockings: QuadrantEvent[], day: ClockedDay): void {
  const { tell, schedule_tolerance: tolerance } = day
  const { start, end, flex_start, flex_end } = schedule.merged_day ?? {}
  const about = { schedule_id: schedule._id }
  const arrival = clockings[0].start
  if (!arrival || !start || !end || !flex_start || !flex_end) return
  if (is_before(arrival, start, tolerance)) tell('early_to_schedule', about)
  if (is_after(arrival, flex_start, tolerance)) tell('late_to_schedule', about)

  const last = clockings[clockings.length - 1]
  // Who has not clocked out has not left.
  if (!last.stopDate || !last.end) return
  const is_today = format_key(day.date) === format_key(day.now)
  const is_resting = is_today && last === day.clockings[day.clockings.length - 1]
  if (is_before(last.end, flex_end, tolerance)) tell(is_resting ? 'resting' : 'early_out_of_schedule', about)
  if (is_after(last.end, end, tolerance)) tell('late_out_of_schedule', about)
}

const is_before = (date: Date, other: Date, minutes: number) =>
  isBeforeMinutes(add_minutes(date, minutes), other)
const is_after = (date: Date, other: Date, minutes: number) =>
  isAfterMinutes(add_minutes(date, -minutes), other)
