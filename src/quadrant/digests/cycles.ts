/*
 * Lays a repeating sequence of day patterns over the window and hands each resulting day to
 * digestScheduleDay. Every pattern is followed on its own: its first date in the window is
 * computed, then it recurs after as many days as the cycle has. Days taken by a shift or refused
 * by the filter are left out without moving the others. fromTemplate makes an employee's sequence
 * from a company template, in the form that digestCycle reads.
 */
import { filter_data_by_entity } from '../filters'
import { addDays, diffInDaysBetween, readDate, startOfDay } from '../time'
import type { EmployeeShift, QuadrantSchedule, SequenceTemplate, ShiftSequence } from '../types'
import { shiftOverwrites } from './overwrites'
import { daysInForce, everyNthDay, listOnce, placePattern, zoneOf } from './patterns'
import { digestScheduleDay, restsOn, type PlacedSchedule, type ScheduleDayContext } from './scheduleDay'

/** A sequence of day patterns that starts anew as soon as it has come to its end. */
export function digestCycle(
  context: ScheduleDayContext,
  sequence: ShiftSequence,
  shifts: EmployeeShift[],
): void {
  const start = readDate(sequence.start)
  const days = sequence.days ?? []
  if (!start || days.length === 0) return console.error('OMITTING BAD SEQUENCE', sequence)
  const isTaken = shiftOverwrites(shifts, sequence)
  // Made once for all patterns, so that the sequence is listed once and not once for each pattern.
  const list = listOnce(context)
  const tz = zoneOf(sequence.tz, context)
  const rules = {
    isOff: restsOn(sequence.dont_work_freedays, sequence.dont_work_festives),
    omitsBreaks: sequence.omit_breaks,
  }

  const beginning = startOfDay(start)
  const { first, last } = daysInForce(context.window, sequence)
  const elapsed = diffInDaysBetween(beginning, first)
  days.forEach((pattern, index) => {
    // A day of rest is skipped but keeps its place, since it still counts in the length of the
    // cycle.
    if (!pattern?.workable) return
    // Whole rounds to skip until this pattern falls inside the range. In a cycle of 4 days with 10
    // elapsed, index 1 needs ceil(9 / 4) = 3 rounds and starts on day 13, while index 2 needs 2
    // and starts on day 10, the first of the range.
    const rounds = Math.max(0, Math.ceil((elapsed - index) / days.length))
    const from = addDays(beginning, index + rounds * days.length)
    everyNthDay({ first: from, last }, days.length, (date) => {
      const hours = placePattern(pattern, date, tz)
      if (!hours || isTaken(date)) return
      const record = Object.assign(describeCycleDay(sequence, index, date, tz), hours, assignment(sequence), {
        code: pattern.code,
        availability: sequence.availability,
        percentage_reduction: sequence.percentage_reduction ?? undefined,
      }) as PlacedSchedule
      if (filter_data_by_entity(record, context.result.quadrant_filter, 'codes')) return
      if (!digestScheduleDay(context, record, rules)) return
      // Listed only after a day was really accepted, but with the date the pattern has in the
      // first round, which may lie before the window.
      list(() => ({
        ...describeCycleDay(sequence, index, addDays(beginning, index), tz),
        omit_breaks: sequence.omit_breaks,
      }))
    })
  })
}

function describeCycleDay(sequence: ShiftSequence, index: number, date: Date, tz: string): QuadrantSchedule {
  const pattern = sequence.days?.[index]
  return {
    _id: sequence._id,
    type: 'sequence',
    name: sequence.name || 'Secuencia de turnos',
    day: pattern,
    day_number: index,
    date,
    sequence,
    tz,
    color: sequence.color || pattern?.color,
    preassigned_shift: sequence.preassigned_shift,
    show_sequence_with_absence: sequence.show_sequence_with_absence,
    massive_id: sequence.massive_id,
  }
}

/** Where and as what the sequence is worked. */
export const assignment = ({ position, location, skills, project, draft }: ShiftSequence) => ({
  position,
  location,
  skills,
  project,
  draft,
})

/** The company's cycle with this employee's dates and exceptions. */
export function fromTemplate(sequence: ShiftSequence, template: SequenceTemplate): ShiftSequence {
  // The template decides the days, breaks and zone. The employee's own name and color come first,
  // and his overwrite does even when it is false. A work_freedays or work_festives of 1 lifts the
  // template's rest on such days.
  const { days, availability, omit_breaks, tz, dont_work_freedays, dont_work_festives } = template
  return {
    ...sequence,
    days,
    availability,
    omit_breaks,
    tz,
    name: sequence.name || template.name,
    color: sequence.color || template.color,
    overwrite: sequence.overwrite ?? template.overwrite,
    dont_work_freedays: dont_work_freedays && Number(sequence.work_freedays) !== 1,
    dont_work_festives: dont_work_festives && Number(sequence.work_festives) !== 1,
  }
}
