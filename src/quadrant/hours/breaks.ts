import type { HoursDetail, QuadrantCompany, ScheduleBreak } from '../types'
import { aggregate_hours, NO_HOURS } from '../aggregation'
import { HOUR, merge_tz, parse_key, readDate } from '../time'
import { split_interval, type SplitDay, type SplitOptions } from './interval'

const counts = (pause: ScheduleBreak) => !pause.ignore_break

/** Hours of breaks that may be taken at any time. */
const untimed = (hours: number): HoursDetail => ({
  total_hours: hours,
  day_hours: 0,
  night_hours: 0,
  day_festive: 0,
  night_festive: 0,
  unassigned_hours: hours,
})

const minutes_of = ({ duration }: ScheduleBreak) => Number(duration) || 0

function hours_of(breaks: ScheduleBreak[]): number {
  return breaks.reduce((minutes, pause) => minutes + minutes_of(pause), 0) / 60
}

/** The hours of all breaks that count; those without a start have no category. */
export function calculate_break_duration_hours_detail(
  breaks: ScheduleBreak[] | null | undefined,
  day: SplitDay,
  _options?: SplitOptions | null,
  company?: QuadrantCompany | null,
): HoursDetail {
  if (!breaks) return untimed(0)
  let sum = NO_HOURS
  for (const pause of breaks) {
    if (!counts(pause)) continue
    const hours = minutes_of(pause) / 60
    const time = readDate(pause.start)
    const midnight = time && parse_key(day.key)
    if (!time || !midnight) {
      sum = sum === NO_HOURS ? untimed(hours) : aggregate_hours(sum, untimed(hours))
      continue
    }
    // Without a zone the clock never changes: a break at two o'clock is as long on that night as on any other.
    const start = merge_tz(midnight, time, undefined)
    const end = new Date(start.getTime() + hours * HOUR)
    sum = aggregate_hours(sum, split_interval(start, end, day, undefined, company))
  }
  return sum
}

export function calculate_break_durations_hours(breaks?: ScheduleBreak[] | null): number {
  return hours_of((breaks ?? []).filter(counts))
}

/** Hours of the omitted breaks or, where the schedule omits them all, of every break. */
export function calculate_omit_break_duration_hours(
  breaks?: ScheduleBreak[] | null,
  all?: boolean | null,
): number {
  return hours_of((breaks ?? []).filter((pause) => counts(pause) && (all || pause.omit_break)))
}
