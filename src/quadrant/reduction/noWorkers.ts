/*
 * Builds a company's account of the shifts given to nobody, live and deleted, in total and by day.
 * The window test is made once; the function returned then selects each company's shifts, cuts
 * them to the window, files them under days and adds the live hours to day and total alike. Shifts
 * are changed in place, and cutting must precede filing because the day key is read from the cut
 * start.
 */
import {
  aggregate_no_workers_hours,
  create_aggregation_template,
  increment_no_workers_count_schedule_codes,
  init_no_workers,
  maybe_init_day_no_workers,
} from '../aggregation'
import { ON_CALL } from '../digests/scheduleDay'
import { filter_companies, filter_location_position } from '../filters'
import { calculate_omit_break_duration_hours, split_count } from '../hours'
import { date_range_filter, format_key, merge_tz } from '../time'
import type {
  EmployeeShift,
  NoWorkersAggregation,
  NoWorkersDay,
  QuadrantCompany,
  QuadrantFilter,
  QuadrantSchedule,
} from '../types'

const ENTITIES = ['locations', 'positions', 'projects', 'skills', 'codes'] as const

type Placed = { start: Date; end: Date }
type PlacedShift = EmployeeShift & Placed
type PlacedSchedule = QuadrantSchedule & Placed

/** Gathers the shifts of the window that a company has still to give to somebody. */
export function no_workers_fn(
  filter: QuadrantFilter,
): (company: QuadrantCompany) => NoWorkersAggregation | undefined {
  const is_in_window = date_range_filter(filter.dates)
  const wanted = (shifts: EmployeeShift[] = []) => {
    // The window test goes first because it also turns dates held as text into Date objects, which
    // the cast below relies on.
    const own = filter_companies(filter, shifts.filter(is_in_window))
    return filter_location_position(filter, own, [...ENTITIES]) as PlacedShift[]
  }

  return (company) => {
    const shifts = wanted(company.shifts)
    const deleted = wanted(company.deleted_shifts)
    if (shifts.length === 0 && deleted.length === 0) return undefined
    for (const shift of [...shifts, ...deleted]) clip(shift, filter.dates)

    const bucket = init_no_workers()
    bucket.companies_id = company._id
    // Skipped only here, so a company whose shifts all negate a sequence still gets an account,
    // not undefined.
    for (const shift of shifts) if (!shift.negates_sequence) add_shift(bucket, shift, company)
    for (const shift of deleted) if (!shift.negates_sequence) add_deleted_shift(bucket, shift, company)
    // The hours are already added, so a repeated id counts each time in the totals, and the day
    // lists keep every entry.
    bucket.schedules = once_each(bucket.schedules)
    if (bucket.deleted_schedules) bucket.deleted_schedules = once_each(bucket.deleted_schedules)
    return bucket
  }
}

/**
 * With a window from 4 March 00:00, a shift from 3 March 22:00 to 4 March 06:00 now starts at
 * 00:00 and keeps 22:00 in old_start.
 */
function clip(shift: PlacedShift, { $gte, $lte }: QuadrantFilter['dates']): void {
  if (shift.start < $gte) {
    shift.old_start = shift.start
    shift.start = $gte
  }
  if (shift.end >= $lte) {
    shift.old_end = shift.end
    shift.end = $lte
  }
}

function add_shift(bucket: NoWorkersAggregation, shift: PlacedShift, company: QuadrantCompany): void {
  const day = day_of(bucket, shift)
  const entry: PlacedSchedule = { ...schedule_entry(shift, company), project: shift.project }
  if (shift.draft) entry.draft = shift.draft
  if (shift.extra_hours_shift) entry.extra_hours_shift = shift.extra_hours_shift
  bucket.schedules.push(entry)
  // Both lists hold the same object, so the hours set below show in each.
  day.schedules.push(entry)

  const hours = shift.availability
    ? ON_CALL
    : split_count(entry.start, entry.end, create_aggregation_template(day.key), shift.breaks, entry, company)
  entry.hours = hours
  const break_hours = calculate_omit_break_duration_hours(shift.breaks, !!shift.omit_breaks)
  aggregate_no_workers_hours(day, break_hours, hours)
  aggregate_no_workers_hours(bucket, break_hours, hours)
  if (shift.code) increment_no_workers_count_schedule_codes(bucket, day, day.key as string, shift.code, false)
}

function add_deleted_shift(bucket: NoWorkersAggregation, shift: PlacedShift, company: QuadrantCompany): void {
  const day = day_of(bucket, shift)
  // Deleted shifts are listed without hours and leave the totals alone.
  const entry = schedule_entry(shift, company)
  ;(bucket.deleted_schedules ??= []).push(entry)
  ;(day.deleted_schedules ??= []).push(entry)
}

function day_of(bucket: NoWorkersAggregation, shift: PlacedShift): NoWorkersDay {
  const key = format_key(shift.start)
  bucket.days ??= {}
  maybe_init_day_no_workers(bucket.days, key)
  return bucket.days[key]
}

/** A shift stored on two days is one shift of the company; the first entry stands for it. */
function once_each(entries: QuadrantSchedule[]): QuadrantSchedule[] {
  const known = new Set<string>()
  // Set.add returns the set, which is truthy, so the first entry of an id passes.
  return entries.filter(({ _id }) => !known.has(String(_id)) && known.add(String(_id)))
}

function schedule_entry(shift: PlacedShift, company: QuadrantCompany): PlacedSchedule {
  const tz = shift.tz || company.timezone || 'Europe/Madrid'
  // merge_tz takes the local reading as a clock time in tz: 08:15 on 10 July 2024 in Europe/Madrid
  // becomes 06:15 UTC, while date stays unconverted.
  return {
    _id: shift._id,
    start: merge_tz(shift.start, shift.start, tz),
    end: merge_tz(shift.end, shift.end, tz),
    type: 'shift',
    name: shift.name || shift.description || 'Turno',
    day: shift,
    availability: Boolean(shift.availability),
    date: shift.start,
    tz,
    omit_breaks: shift.omit_breaks,
    color: shift.color,
    position: shift.position,
    location: shift.location,
    skills: shift.skills,
    code: shift.code,
    massive_id: shift.massive_id,
  }
}
