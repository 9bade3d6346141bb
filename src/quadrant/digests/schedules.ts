/*
 * Places regular schedules and single shifts on their days and hands each day to
 * digestScheduleDay, which does the counting. A regular schedule is walked day by day over the
 * dates on which it is in force, and gives way wherever a sequence or shift takes the day. A shift
 * covers one record only and asks nobody for its day. In both cases the result of
 * digestScheduleDay decides whether the item also enters the worker's overall list.
 */
import { push_schedule_to_global } from '../aggregation'
import { filter_data_by_entity } from '../filters'
import { merge_tz, merge_tz_day_next_day, readDate } from '../time'
import type { CompanySchedule, EmployeeShift, QuadrantSchedule } from '../types'
import type { ScheduleDigest } from './context'
import { sequenceOverwrites, shiftOverwrites } from './overwrites'
import {
  daysInForce,
  everyScheduleDay,
  listOnce,
  placeFlex,
  placePattern,
  zoneOf,
  type PatternDay,
} from './patterns'
import { digestScheduleDay, restsOn, type PlacedSchedule, type ScheduleDayContext } from './scheduleDay'

export { sequence_overwrite, shift_overwrite } from './overwrites'

/** The schedule of the employee's policy, on the days that no shift or sequence takes over. */
export const digest_regular_schedule: ScheduleDigest<CompanySchedule> =
  (result, employee, worker, sequences, shifts, window) => (schedule) => {
    const context = { result, employee, worker, window, isDeleted: false }
    const filter = result.quadrant_filter
    // It belongs to no project, location, position or skill.
    if (filter_data_by_entity({}, filter, ['projects', 'locations', 'positions', 'skills'])) return
    const isTakenBySequence = sequenceOverwrites(sequences)
    const isTakenByShift = shiftOverwrites(shifts)
    const list = listOnce(context)
    const tz = zoneOf(schedule.tz, context)

    const range = daysInForce(window, schedule)
    const hasDays = everyScheduleDay(schedule, range, (day, first) => {
      // This comes before any hours are placed, so a day taken over leaves no trace of the regular
      // schedule, not even in the full scheduled counts.
      if (isTakenBySequence(day.date) || isTakenByShift(day.date)) return
      const hours = placePattern(day.pattern, day.date, tz)
      if (!hours) return
      // A descriptor's own false beats a true on the schedule; only a missing value falls through.
      const omit_breaks = day.descriptor?.omit_breaks ?? schedule.omit_breaks
      const record = Object.assign(describe(schedule, day, tz), hours, {
        code: day.pattern?.code,
        availability: schedule.availability,
        omit_breaks,
      }) as PlacedSchedule
      // The code comes from the day's pattern, so this filter can run only once the record is
      // built.
      if (filter_data_by_entity(record, filter, 'codes')) return
      const rules = { isOff: restsOn(true, true), omitsBreaks: omit_breaks }
      // Days off, leaves and frontier days return false, so a schedule with no worked day in the
      // window is not listed. Five worked days still give one entry, described by the first day
      // rather than the current one.
      if (digestScheduleDay(context, record, rules)) list(() => describe(schedule, first, tz))
    })
    if (!hasDays) console.error('BAD SCHEDULE FOR ', worker.employee_full_name, 'no schedule descriptor')
  }

function describe(schedule: CompanySchedule, day: PatternDay, tz: string): QuadrantSchedule {
  return {
    _id: schedule._id,
    type: 'schedule',
    name: schedule.name || 'SIN NOMBRE',
    day: day.pattern,
    date: day.date,
    descriptor: day.descriptor,
    schedule,
    tz,
    total_flex: schedule.total_flex,
    color: day.descriptor?.color || schedule.color,
    preassigned_shift: schedule.preassigned_shift,
    massive_id: schedule.massive_id,
  }
}

/**
 * The sequences and shifts go unused because a shift yields to neither. Deleted shifts run through
 * the same steps, but digestScheduleDay returns false for them, which keeps them out of the global
 * list.
 */
const shiftDigest =
  (isDeleted: boolean): ScheduleDigest<EmployeeShift> =>
  (result, employee, worker, _sequences, _shifts, window) =>
  (shift) => {
    // Such a shift only takes a day away from a sequence.
    if (shift.negates_sequence) return
    const context = { result, employee, worker, window, isDeleted }
    if (filter_data_by_entity(shift, result.quadrant_filter)) return
    const record = placeShift(context, shift)
    if (!record) return console.error('Bad start or end, ignoring shift', shift._id)

    // Unlike a regular schedule, a shift is worked on free days and holidays unless it says
    // otherwise: a 5-hour shift on Saturday with dont_work_freedays counts 0, one on Sunday
    // without it counts 5.
    const isWorked = digestScheduleDay(context, record, {
      isOff: restsOn(shift.dont_work_freedays, shift.dont_work_festives),
      omitsBreaks: shift.omit_breaks,
    })
    if (isWorked) push_schedule_to_global(result, worker, record)
  }

export const digest_shift = shiftDigest(false)
export const digest_delete_shift = shiftDigest(true)

/**
 * The whole shift belongs to the day of its start, even when it ends on the next one: 14:00 to
 * 00:00 puts 10 hours on the first day. An unreadable start or end gives undefined, and the caller
 * logs and skips the shift.
 */
function placeShift(context: ScheduleDayContext, shift: EmployeeShift): PlacedSchedule | undefined {
  const start = readDate(shift.start)
  const end = readDate(shift.end)
  if (!start || !end) return undefined
  const tz = zoneOf(shift.tz, context)
  return {
    _id: shift._id,
    type: 'shift',
    name: shift.name || shift.description || 'Turno',
    start: merge_tz(start, start, tz),
    end: merge_tz_day_next_day(end, end, tz, start),
    ...placeFlex(shift, start, tz),
    day: shift,
    code: shift.code,
    date: start,
    tz,
    color: shift.color,
    availability: shift.availability,
    omit_breaks: shift.omit_breaks,
    position: shift.position,
    location: shift.location,
    skills: shift.skills,
    draft: shift.draft,
    confirmation_status: shift.confirmation_status,
    confirmations: shift.confirmations,
    ...(shift.massive_id && { massive_id: shift.massive_id }),
    ...(shift.magic_id && { magic_id: shift.magic_id }),
    ...(shift.extra_hours_shift && { extra_hours_shift: true }),
    ...(context.isDeleted && { swap_id: shift.swap_id }),
  }
}
