/*
 * Counts the sequences of an employee, choosing the path by what a sequence refers to. One without
 * a schedule_id, or one that names a template, goes to digestCycle; one that names a company
 * schedule is walked here day by day, much like a regular schedule but with the sequence's own
 * rules on rest, reduction and assignment. Each day goes through digestScheduleDay for its hours,
 * and the reduced working time is then counted separately.
 */
import { increment_reduction } from '../aggregation'
import { filter_data_by_entity, findById } from '../filters'
import { format_key, is_frontier } from '../time'
import type { CompanySchedule, EmployeeShift, QuadrantSchedule, ShiftSequence } from '../types'
import type { ScheduleDigest } from './context'
import { assignment, digestCycle, fromTemplate } from './cycles'
import { sequenceOverwrites, shiftOverwrites } from './overwrites'
import { daysInForce, everyScheduleDay, listOnce, placePattern, zoneOf, type PatternDay } from './patterns'
import { digestScheduleDay, restsOn, type PlacedSchedule, type ScheduleDayContext } from './scheduleDay'

const sequenceDigest =
  (isDeleted: boolean): ScheduleDigest<ShiftSequence> =>
  (result, employee, worker, sequences, shifts, window) =>
  (sequence) => {
    const context = { result, employee, worker, window, isDeleted }
    const entities = ['projects', 'locations', 'positions', 'skills'] as const
    if (filter_data_by_entity(sequence, result.quadrant_filter, [...entities])) return
    const { schedule_id } = sequence
    if (!schedule_id) return digestCycle(context, sequence, shifts)

    // Schedules are searched before templates, so an id found in both means the schedule. An id
    // found in neither is only logged, and the other sequences still count.
    const schedule = employee.company.schedules?.find(findById(schedule_id))
    if (schedule) return digestScheduleSequence(context, sequence, schedule, sequences, shifts)
    const template = employee.company.sequence_templates?.find(findById(schedule_id))
    if (template) return digestCycle(context, fromTemplate(sequence, template), shifts)
    console.error('Bad sequence, seq template not found: ', schedule_id)
  }

export const digest_sequence = sequenceDigest(false)
export const digest_delete_sequence = sequenceDigest(true)

/** A sequence that puts the employee on one of the company's schedules for a while. */
function digestScheduleSequence(
  context: ScheduleDayContext,
  sequence: ShiftSequence,
  schedule: CompanySchedule,
  sequences: ShiftSequence[],
  shifts: EmployeeShift[],
): void {
  const { result, worker, window, isDeleted } = context
  // Passing the sequence itself lets it be told apart from its rivals: a plain sequence yields to
  // an overwriting one, yet two overwriting ones both count, 32 hours each in a week of four
  // 8-hour days.
  const isTakenBySequence = sequenceOverwrites(sequences, sequence)
  const isTakenByShift = shiftOverwrites(shifts, sequence)
  const list = listOnce(context)
  const tz = zoneOf(schedule.tz, context)
  const percentage_reduction = sequence.percentage_reduction ?? schedule.percentage_reduction ?? undefined
  // A sequence that says nothing about free days or holidays rests on them, the reverse of a
  // shift's default.
  const rules = {
    isOff: restsOn(!sequence.work_freedays, !sequence.work_festives),
    omitsBreaks: schedule.omit_breaks,
  }

  const range = daysInForce(window, schedule, sequence)
  const hasDays = everyScheduleDay(schedule, range, (day, first) => {
    if (isTakenBySequence(day.date) || isTakenByShift(day.date)) return
    const hours = placePattern(day.pattern, day.date, tz)
    // There is no early return for a day without hours, because the reduction below must still be
    // counted. A day that is taken over, or whose code is filtered out, does skip it.
    if (hours) {
      // Later sources win, so the record carries the sequence's _id in place of the schedule's,
      // while the entry listed below keeps the schedule's.
      const record = Object.assign(
        describeScheduleDay(sequence, schedule, day, tz),
        hours,
        assignment(sequence),
        {
          _id: sequence._id,
          code: day.pattern?.code,
          availability: schedule.availability,
          omit_breaks: sequence.omit_breaks,
          sequence,
          percentage_reduction,
        },
      ) as PlacedSchedule
      if (filter_data_by_entity(record, result.quadrant_filter, 'codes')) return
      if (digestScheduleDay(context, record, rules)) {
        list(() => describeScheduleDay(sequence, schedule, first, tz))
      }
    }

    // The reduced working time holds on days off too.
    const key = format_key(day.date)
    if (isDeleted || worker.days[key]?.no_contract) return
    // Without a percentage the day counts as 100. A sequence at 50 over three days, one of them
    // cancelled by a shift, ends as { 50: 2 }.
    increment_reduction(result, worker, key, percentage_reduction ?? 100, is_frontier(key, window))
  })
  if (!hasDays) console.error('BAD SCHEDULE FOR ', worker.employee_full_name, 'no schedule descriptor')
}

function describeScheduleDay(
  sequence: ShiftSequence,
  schedule: CompanySchedule,
  { date, descriptor, pattern }: PatternDay,
  tz: string,
): QuadrantSchedule {
  // The type matters to digestScheduleDay: on a day of leave, a sequence stays listed only if
  // show_sequence_with_absence is set.
  return {
    _id: schedule._id,
    type: 'sequence',
    name: sequence.name || schedule.name || 'POR DEFECTO',
    day: pattern,
    date,
    descriptor,
    schedule,
    tz,
    total_flex: schedule.total_flex,
    color: sequence.color || schedule.color || pattern?.color,
    preassigned_shift: sequence.preassigned_shift,
    show_sequence_with_absence: sequence.show_sequence_with_absence,
    massive_id: schedule.massive_id,
  }
}
