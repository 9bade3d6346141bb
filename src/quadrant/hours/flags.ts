/*
 * Turns the counts and hours of one day into yes-or-no flags, without changing the day. Several
 * flags can hold at once, and the unavailable flag is derived last from those that keep a worker
 * away for the day.
 */
import type { QuadrantAggregation, QuadrantDayFlags } from '../types'

type DayCounts = Partial<QuadrantAggregation>

/**
 * A missing count, 0 and NaN all give false.
 */
const some = (count: number | undefined) => count !== undefined && count > 0

export function is_free_or_festive(day: DayCounts): boolean {
  return some(day.free_count) || some(day.festive_count)
}

/** What a worker's day is, by what was counted on it. */
export function calculate_flags_for_day(day: DayCounts): QuadrantDayFlags {
  // Half a day, 0.5, sets only fractional_vacation; 1 or more sets only vacation.
  const vacations = day.vacations_count ?? 0
  // An empty list would pass every(), so availability also asks for at least one schedule.
  const schedules = day.schedules ?? []
  // The partial flags need a count of exactly 0 beside some hours; with the count missing they
  // stay false.
  const flags: QuadrantDayFlags = {
    fractional_vacation: vacations > 0 && vacations < 1,
    vacation: vacations >= 1,
    sickness: some(day.sickness_count),
    unpaid_leave: some(day.unpaid_leave_count),
    personal_matter: some(day.personal_matter_count),
    partial_personal_matter: day.personal_matter_count === 0 && some(day.personal_matter_hours),
    partial_unpaid_leave: day.unpaid_leave_count === 0 && some(day.unpaid_leave_hours),
    absence: some(day.absence_count),
    compensated: some(day.compensated_count),
    partial_absence: day.absence_count === 0 && some(day.absence_hours),
    partial_compensated: day.compensated_count === 0 && some(day.compensated_hours),
    free: some(day.free_count),
    festive: some(day.festive_count),
    clocked_in: some(day.clocking_count),
    clocked_out: !day.not_clocked_out,
    extra_hours: some(day.extra_hours),
    remoting: some(day.remoting_count),
    partial_remoting: day.remoting_count === 0 && some(day.remoting_hours),
    custom_vek: some(day.custom_vek_count),
    partial_custom_vek: day.custom_vek_count === 0 && some(day.custom_vek_hours),
    scheduled: some(day.scheduled_hours),
    availability: schedules.length > 0 && schedules.every((schedule) => schedule.availability),
    new_employee: some(day.start_contract),
    fire_employee: some(day.end_contract),
    closing_error: some(day.closing_error),
  }
  const away = flags.vacation || flags.sickness || flags.unpaid_leave || flags.personal_matter
  // The key is set only when true and is otherwise absent, not false. Partial flags and fractional
  // vacation do not lead to it.
  if (away || flags.absence || flags.compensated || flags.free || flags.festive) flags.unavailable = true
  return flags
}
