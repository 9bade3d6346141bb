/*
 * Settles each day of a worker once everything has been counted. First leave and compensated
 * absences correct the hours, then conflicts are raised, and days up to today also get their
 * balance, overtime and clocking warnings. One context object carries the day through all steps,
 * and the steps change that day in place, so their order matters. Later days stop after the
 * conflicts.
 */
import { aggregate_hours, detail_of, increment, increment_hours, maybe_init_day } from './aggregation'
import { credit_added_breaks, deduct_omitted_breaks } from './balance/breaks'
import { in_seconds, type DayToSquare } from './balance/day'
import { apply_deduction_rules } from './balance/deductionRules'
import { mark_duty } from './balance/duty'
import { measure_overtime } from './balance/overtime'
import { raise_flag_warnings, raise_warning } from './balance/raise'
import { create_virtual_clocking } from './balance/virtualClocking'
import { check_clockings } from './clockingWarnings'
import { detect_conflicts } from './conflicts'
import { calculate_flags_for_day, max_out_fields, multiply_obj, substract_obj_vectorial } from './hours'
import { endOfDay, parse_key, startOfDay } from './time'
import type {
  HoursDetail,
  QuadrantEmployeeInput,
  QuadrantFilter,
  QuadrantResult,
  QuadrantWorker,
} from './types'

/** Closes the books of a worker whose items have all been counted: balance, overtime and warnings of each day. */
export function square_worker(
  result: QuadrantResult,
  worker: QuadrantWorker,
  filter: QuadrantFilter,
  employee: QuadrantEmployeeInput,
): void {
  const now = new Date()
  const today = startOfDay(now)
  const end_of_today = endOfDay(now)
  const settings = employee.company.parametrization ?? {}

  // Day keys are whole numbers, which objects list in their order.
  for (const key of Object.keys(worker.days)) {
    const date = parse_key(key)
    if (!date) continue
    // A day that only had marks of its own so far is one of the run's days from here on.
    maybe_init_day(result, worker, key, false)
    const day = worker.days[key]
    const flags = calculate_flags_for_day(day)
    // Two Date objects are never equal by identity, so their times are compared.
    const is_today = date.getTime() === today.getTime()
    const context = { result, filter, employee, worker, settings, key, date, day, flags, now, is_today }

    settle_absences(context)
    day.flags = flags
    // Has to come before the first warning is raised, since it drops whatever the day listed until
    // now.
    day.warnings = []
    const conflicts = detect_conflicts(result, filter, worker, employee, day)
    for (const warning of conflicts) raise_warning(context, warning)
    if (date <= end_of_today) square_past_day(context)
  }
}

/** Hours of leave are not owed; hours that some absences stand for count as worked. */
function settle_absences({ result, worker, key, day, flags }: DayToSquare): void {
  const count = (counter: 'scheduled_hours' | 'worked_hours', hours: HoursDetail) =>
    increment_hours(result, worker, key, counter, detail_of(counter), hours)

  if (day.absence_hours || day.personal_matter_hours) {
    const leave = aggregate_hours(day.absence_hours_detail, day.personal_matter_hours_detail)
    // Leave is counted as negative scheduled hours: if 8 of 8 scheduled hours are leave, 8 is
    // taken off and 0 remain, on the day as in the totals.
    count('scheduled_hours', multiply_obj(max_out_fields(leave, day.scheduled_hours_detail), -1))
  }

  // Reads the hours after leave was taken off, so a day fully on leave counts no schedules.
  // Schedules marked as availability are left out of the number.
  if (in_seconds(day.scheduled_hours) > 0) {
    const kind = flags.free || flags.festive ? 'scheduled_freestive_count' : 'scheduled_regular_count'
    const working = day.schedules.filter((schedule) => !schedule.availability)
    increment(result, worker, key, kind, working.length)
  }

  // Compensated days are credited with the scheduled hours that remain after leave, which keeps
  // leave from being credited again as work.
  if (flags.compensated) count('worked_hours', day.scheduled_hours_detail)
  else if (flags.partial_compensated) {
    count('worked_hours', max_out_fields(day.compensated_hours_detail, day.scheduled_hours_detail))
  }
}

function square_past_day(context: DayToSquare): void {
  const { day, flags, settings, now, is_today } = context
  raise_flag_warnings(context)
  day.is_today = is_today
  // `mark_duty` is called for today only; on earlier days `has_started` is false and plays no part
  // below.
  const has_started = is_today && mark_duty(context)

  credit_added_breaks(context)
  deduct_omitted_breaks(context)
  create_virtual_clocking(context)
  apply_deduction_rules(day)

  // Taken only after breaks, virtual clocking and deduction rules have run, so that it sees what
  // they did to the day.
  const balance = substract_obj_vectorial(day.worked_hours_detail, day.scheduled_hours_detail)
  const is_short = in_seconds(balance.total_hours) < 0
  // A past day that is short and has no clocking warns at once; today warns only when
  // `has_started` is true, as the shift may still lie ahead.
  if (!flags.availability && !flags.clocked_in && flags.scheduled && is_short && (!is_today || has_started)) {
    raise_warning(context, { type: 'fail_to_work' })
  }
  measure_overtime(context, balance)

  // The tolerance is in minutes, as the division by 60 below shows. A setting of 0 counts as unset
  // and gives 15.
  const schedule_tolerance = settings.schedule_hysteresis || 15
  const break_tolerance = settings.break_hysteresis || 5
  const excess = balance.total_hours - schedule_tolerance / 60
  // With a balance of 1.5 hours and 15 minutes of tolerance the excess is 1.25. If 1 hour is in
  // `extra_hours`, 0.25 is left and the warning is raised, dated 1.25 hours before now.
  // `extra_hours` is read after `measure_overtime` has run.
  if (day.worked_hours > 0 && in_seconds(excess - day.extra_hours) > 0) {
    const timestamp = new Date(now.getTime() - excess * 3_600_000)
    raise_warning(context, { type: 'non_reported_overtime', timestamp, ts_type: 'server' })
  }
  if (flags.clocked_in && flags.scheduled) {
    for (const warning of check_clockings(day, schedule_tolerance, break_tolerance))
      raise_warning(context, warning)
  }
}
