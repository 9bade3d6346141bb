import { get_objects_in_window_for_employee } from './policies'
import { endOfDay, startOfDay, wallClock } from './time'
import type {
  QuadrantAggregation,
  QuadrantEmployeeInput,
  QuadrantFilter,
  QuadrantResult,
  QuadrantSchedule,
  QuadrantWarning,
  QuadrantWorker,
} from './types'

/** The schedules of a day that clash with a leave, each other, the employee or what he said he cannot do. */
export function detect_conflicts(
  _result: QuadrantResult,
  filter: QuadrantFilter,
  _worker: QuadrantWorker,
  employee: QuadrantEmployeeInput,
  day: QuadrantAggregation,
): QuadrantWarning[] {
  const has_schedules = day.schedules.length > 0 || day.inactive_schedules.length > 0
  if (!has_schedules && !day.unavailabilities_count) return NO_CONFLICTS
  return [
    ...leave_conflicts(day),
    ...(has_overlapping_schedules(day) ? [{ type: 'schedule_on_schedule' }] : NO_CONFLICTS),
    ...(filter.transform_mode === 'free_shifts' ? unfit_employee(day, employee) : NO_CONFLICTS),
    ...unavailability_conflicts(day),
  ]
}

const NO_CONFLICTS: QuadrantWarning[] = []

const all_schedules = (day: QuadrantAggregation) => [...day.inactive_schedules, ...day.schedules]

function leave_conflicts(day: QuadrantAggregation): QuadrantWarning[] {
  const { absence, vacation, sickness } = day.flags ?? {}
  if (!absence && !vacation && !sickness) return NO_CONFLICTS
  const is_candidate = ({ type, show_sequence_with_absence }: QuadrantSchedule) =>
    type === 'shift' || (type === 'sequence' && show_sequence_with_absence)
  if (!all_schedules(day).some(is_candidate)) return NO_CONFLICTS

  const warnings: QuadrantWarning[] = []
  if (absence) warnings.push({ type: 'schedule_on_absence' })
  if (vacation) warnings.push({ type: 'schedule_on_vacation' })
  if (sickness) warnings.push({ type: 'schedule_on_sickness' })
  return warnings
}

function has_overlapping_schedules({ schedules }: QuadrantAggregation): boolean {
  const starts_within = (a: QuadrantSchedule, b: QuadrantSchedule) =>
    !!a.start &&
    !!b.start &&
    !!b.end &&
    a.start > b.start &&
    a.start < b.end &&
    String(a._id) !== String(b._id)
  return schedules.length > 1 && schedules.some((a) => schedules.some((b) => starts_within(a, b)))
}

/** Whether the employee may hold each schedule: the question when looking for somebody to take a free shift. */
function unfit_employee(day: QuadrantAggregation, employee: QuadrantEmployeeInput): QuadrantWarning[] {
  return all_schedules(day).flatMap((schedule) => {
    if (schedule.type === 'schedule' || !schedule.start) return []
    const first_day = { $gte: startOfDay(schedule.start), $lte: endOfDay(schedule.start) }
    const dates = { $gte: first_day.$gte, $lte: endOfDay(schedule.end ?? schedule.start) }
    const { position, location, skills } = schedule

    const warnings: QuadrantWarning[] = []
    const positions = get_objects_in_window_for_employee(employee, { dates }, 'positions')
    if (position && !positions.some((entry) => lists(entry.positions, position))) {
      warnings.push({ type: 'invalid_position', sid: schedule._id })
    }
    const locations = get_objects_in_window_for_employee(employee, { dates }, 'locations')
    if (location && !locations.some((entry) => lists(entry.locations, location))) {
      warnings.push({ type: 'invalid_location', sid: schedule._id })
    }
    const [known] = get_objects_in_window_for_employee(employee, { dates: first_day }, 'skills')
    if (skills?.some((skill) => !lists(known?.skills, skill))) {
      warnings.push({ type: 'invalid_skills', sid: schedule._id })
    }
    return warnings
  })
}

const lists = (ids: string[] | undefined, id: string) =>
  ids?.some((entry) => String(entry) === String(id)) ?? false

function unavailability_conflicts(day: QuadrantAggregation): QuadrantWarning[] {
  if (day.unavailabilities_count > 0) return [{ type: 'schedule_on_unavailability' }]
  if (!(day.unavailabilities_hours > 0)) return NO_CONFLICTS
  return day.schedules
    .filter((schedule) => unavailable_share(schedule, day) >= 0.5)
    .map(({ _id }) => ({ type: 'schedule_on_unavailability', sid: _id }))
}

/** How much of a schedule lies in times at which the employee said he cannot work. */
function unavailable_share({ start, end }: QuadrantSchedule, { events }: QuadrantAggregation): number {
  if (!start || !end || end <= start) return 0
  const span = [seconds(start), seconds(end)]
  let covered = 0
  for (const { request_type, start_tz, end_tz } of events) {
    if (request_type !== 'unavailability' || !start_tz || !end_tz || start_tz > end || end_tz < start)
      continue
    covered += Math.min(seconds(end_tz), span[1]) - Math.max(seconds(start_tz), span[0])
  }
  return covered / (span[1] - span[0])
}

const seconds = (date: Date) => Math.floor(wallClock(date) / 1000)
