import {
  increment,
  increment_count_schedule_codes,
  increment_day_count,
  init_hours_detail,
  maybe_init_day,
  push_deleted_schedule_to_day,
  push_event_to_day,
  push_event_to_global,
  push_inactive_schedule_to_day,
  push_schedule_to_day,
} from '../aggregation'
import { format_event } from '../events'
import { mongoObjectId } from '../filters'
import {
  calculate_break_duration_hours_detail,
  calculate_flags_for_day,
  multiply_obj,
  split_count,
} from '../hours'
import { format_key, is_frontier } from '../time'
import type { DayDescriptor, HoursDetail, QuadrantDayFlags, QuadrantEvent, QuadrantSchedule } from '../types'
import { addHours } from './addHours'
import type { DigestContext } from './context'

/** A schedule of one day with its working hours. */
export type PlacedSchedule = QuadrantSchedule & { start: Date; end: Date; date: Date; day: DayDescriptor }

export interface ScheduleDayContext extends DigestContext {
  /** The schedule was deleted: it is listed as such, and nothing is counted. */
  isDeleted: boolean
}

export interface ScheduleDayRules {
  /** Whether nobody works this schedule on such a day. */
  isOff: (flags: QuadrantDayFlags) => boolean
  /** All breaks are omitted ones, whatever they say themselves. */
  omitsBreaks?: boolean
}

/** Rules for who stays at home on free days, on holidays, or on both. */
export const restsOn =
  (freeDays = false, festives = false): ScheduleDayRules['isOff'] =>
  ({ free, festive }) =>
    (free && freeDays) || (festive && festives)

/** Being on call is no work, yet it makes the day a scheduled one. */
export const ON_CALL: HoursDetail = { ...init_hours_detail(), total_hours: 1e-13 }

/** Counts one schedule on its day; true when it is worked there and the day belongs to the window itself. */
export function digestScheduleDay(
  context: ScheduleDayContext,
  schedule: PlacedSchedule,
  { isOff, omitsBreaks }: ScheduleDayRules,
): boolean {
  const { result, employee, worker, window, isDeleted } = context
  const key = format_key(schedule.date)
  if (worker.days[key]?.no_contract) return false
  const frontier = is_frontier(key, window)
  maybe_init_day(result, worker, key, frontier)
  const day = worker.days[key]
  const flags = calculate_flags_for_day(day)
  day.flags = flags

  const off = isOff(flags)
  const absent = off || flags.vacation || flags.sickness || flags.absence || flags.personal_matter
  if (isDeleted) {
    if (!absent) push_deleted_schedule_to_day(result, worker, key, schedule, frontier)
    return false
  }
  if (absent) listAbsent(context, key, schedule, off, frontier)
  if (off) return false

  const breaks = schedule.day.breaks?.filter(({ add_break }) => !add_break)
  const raw = split_count(schedule.start, schedule.end, day, breaks, schedule, employee.company)
  let planned = schedule.availability ? ON_CALL : raw
  if (!absent) {
    if (flags.fractional_vacation) planned = multiply_obj(planned, 1 - day.vacations_count)
    push_schedule_to_day(result, worker, key, schedule, frontier)
    if (schedule.code) increment_count_schedule_codes(result, worker, key, schedule.code, frontier)
    countHours(context, key, schedule, { raw, planned, omitsBreaks, flags, frontier })
  }
  if (!schedule.extra_hours_shift) {
    increment(result, worker, key, 'full_scheduled_hours', planned.total_hours, frontier)
    increment(result, worker, key, 'full_scheduled_count', 1, frontier)
    increment_day_count(result, worker, key, 'full_scheduled_days_count', 1, frontier)
  }
  return !absent && !frontier
}

/** What a leave or a day off takes away stays visible, each kind of schedule in its own way. */
function listAbsent(
  { result, worker }: DigestContext,
  key: string,
  schedule: PlacedSchedule,
  off: boolean,
  frontier: boolean,
): void {
  if (schedule.type === 'schedule') {
    push_inactive_schedule_to_day(result, worker, key, schedule, frontier)
  } else if (!off && (schedule.type === 'shift' || schedule.show_sequence_with_absence)) {
    push_schedule_to_day(result, worker, key, schedule, frontier)
  }
}

interface WorkedDay {
  /** The schedule's hours as they stand. */
  raw: HoursDetail
  /** What is left of them for this worker on this day. */
  planned: HoursDetail
  omitsBreaks?: boolean
  flags: QuadrantDayFlags
  frontier: boolean
}

function countHours(
  context: DigestContext,
  key: string,
  schedule: PlacedSchedule,
  { raw, planned, omitsBreaks, flags, frontier }: WorkedDay,
): void {
  const { result, employee, worker } = context
  const isRegular = schedule.type === 'schedule'
  const schedule_id = isRegular ? undefined : schedule._id
  const count = (counter: `${string}_hours`, hours: HoursDetail, event?: QuadrantEvent) =>
    addHours(context, key, counter, hours, frontier, { event, schedule_id })

  const breaks = schedule.day.breaks ?? []
  const countBreaks = (counter: `${string}_hours`, some: typeof breaks) => {
    // Most days have no such breaks, and there are very many days.
    if (some.length === 0) return
    const options = { tz: worker.tz }
    count(counter, calculate_break_duration_hours_detail(some, worker.days[key], options, employee.company))
  }
  const counted = flags.compensated ? [] : breaks
  countBreaks('omit_break_hours', omitsBreaks ? counted : counted.filter(({ omit_break }) => omit_break))
  countBreaks(
    'add_break_hours',
    counted.filter(({ add_break }) => add_break),
  )
  if (!isRegular) {
    countBreaks('all_break_hours', breaks)
    count('extra_no_extra_scheduled_hours', raw)
  }

  if (!schedule.extra_hours_shift) return count('scheduled_hours', planned)
  const event = format_event(overtimeOf(schedule, planned), worker, employee.company.parametrization)
  if (!frontier) push_event_to_global(result, worker, event)
  count('extra_hours', planned, event)
  push_event_to_day(result, worker, key, event)
}

/** The overtime that a shift of extra hours stands for. */
function overtimeOf({ day: shift, tz }: PlacedSchedule, hours: HoursDetail): QuadrantEvent {
  return {
    type: 'overtime',
    event_type: 'incidence',
    request_type: 'overtime',
    hideNavigation: true,
    startDate: shift.start,
    start: shift.start,
    end: shift.end,
    tz: { timezone: tz },
    request_id: mongoObjectId(),
    extra_hours_detail: hours,
  }
}
