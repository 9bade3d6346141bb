import { startOfDay } from '../time'
import type { EmployeeShift, ShiftSequence, TimedItem } from '../types'

type DayTest = (day: Date) => boolean

/**
 * Makes the test of whether a day lies in some of the spans, each of which takes the whole day on which it begins.
 * It stays quick with a shift for every day.
 */
function covers(items: TimedItem[]): DayTest {
  const spans = items
    .flatMap(({ start, end }) => (start ? [{ first: +startOfDay(start), last: end ? +end : Infinity }] : []))
    .sort((a, b) => a.first - b.first)
  const merged: typeof spans = []
  for (const span of spans) {
    const previous = merged.at(-1)
    if (previous && span.first <= previous.last) previous.last = Math.max(previous.last, span.last)
    else merged.push(span)
  }

  return (day) => {
    const moment = +day
    let low = 0
    let high = merged.length
    while (low < high) {
      const middle = (low + high) >> 1
      if (merged[middle].first <= moment) low = middle + 1
      else high = middle
    }
    return low > 0 && moment <= merged[low - 1].last
  }
}

/** Makes the test of whether some shift takes a day away from the regular schedule or from the sequence. */
export function shiftOverwrites(shifts: EmployeeShift[], sequence?: ShiftSequence): DayTest {
  const takesDays = ({ overwrite, negates_sequence }: EmployeeShift) =>
    overwrite || (sequence && negates_sequence && String(negates_sequence) === String(sequence._id))
  return covers(shifts.filter(takesDays))
}

/**
 * Makes the test of whether some sequence takes a day away from the regular schedule or from the given one.
 * Two overwriting sequences leave each other alone, but a gap in the employment hides them both.
 */
export function sequenceOverwrites(sequences: ShiftSequence[], sequence?: ShiftSequence): DayTest {
  if (sequence?.virtual) return () => false
  const takesDays = ({ overwrite, virtual }: ShiftSequence) => overwrite && (virtual || !sequence?.overwrite)
  return covers(sequences.filter(takesDays))
}

export function shift_overwrite(shifts: EmployeeShift[], day: Date, sequence?: ShiftSequence): boolean {
  return shiftOverwrites(shifts, sequence)(day)
}

export function sequence_overwrite(sequences: ShiftSequence[], day: Date, sequence?: ShiftSequence): boolean {
  return sequenceOverwrites(sequences, sequence)(day)
}
