/*
 * Counts the days that requests such as sickness, leave or remoting cover. countDays makes a
 * digest from a family, which names the counters and the exceptions; the digest walks from the
 * start of an entry to its end, raises the counters on each day and attaches the event. A second
 * count by kind of day depends on what the day holds at that moment, as does the test for a
 * schedule, so free days, holidays and schedules have to be in the account before.
 */
import {
  increment,
  maybe_init_day,
  push_event_to_day,
  push_event_to_global,
  run_between_start_and_end,
} from '../aggregation'
import { format_event } from '../events'
import { calculate_flags_for_day, is_free_or_festive } from '../hours'
import { is_frontier } from '../time'
import type { AbsenceEntry, CounterName, QuadrantResult, QuadrantWorker } from '../types'
import { compensates, type Compensation } from './compensation'
import type { Digest } from './context'

/** Counts under one of two names, because leave on a working day is not leave on a free day or holiday. */
export function increment_regular_or_freestive(
  result: QuadrantResult,
  worker: QuadrantWorker,
  key: string,
  prefix: string,
  frontier: boolean,
  value = 1,
): void {
  // The day has to exist before its kind can be read on the next line.
  maybe_init_day(result, worker, key, frontier)
  const kind = is_free_or_festive(worker.days[key]) ? 'freestive' : 'regular'
  increment(result, worker, key, `${prefix}_${kind}_count`, value, frontier)
}

interface DayFamily {
  /** First part of the name of the counters by kind of day. */
  prefix: string
  /**
   * Gets the entry as well, since some counters are named after its subtype.
   */
  counters: (entry: AbsenceEntry, isCompensated: boolean) => CounterName[]
  compensation?: Compensation
  /** Entries for some hours of a day are counted by the hour instead. */
  skipsHours?: boolean
  /**
   * Puts the event into the global lists for each day inside the window: three days of absence
   * give three entries, where other families give one.
   */
  isListedDaily?: boolean
  /** Counts only where the worker is scheduled. */
  needsSchedule?: boolean
}

const subtypeCount = ({ request_subtype }: AbsenceEntry): CounterName[] =>
  request_subtype ? [`${request_subtype}_count`] : []

/** Makes the digest that counts every day which a request covers. */
function countDays(family: DayFamily): Digest<AbsenceEntry> {
  return (result, employee, worker, window) => (entry) => {
    // An entry without both ends has no days to walk through.
    if (!entry.start || !entry.end || (family.skipsHours && entry.startTime)) return
    const isCompensated = compensates(family.compensation, entry, employee)
    const event = format_event(entry, worker, employee.company.parametrization)
    // Set before the walk, because the same event is pushed to every day.
    if (isCompensated) event.compensated = true
    const counters = family.counters(entry, isCompensated)
    let isListed = false

    run_between_start_and_end(result, worker, entry.start, entry.end, (key) => {
      if (family.needsSchedule && !isScheduled(worker, key)) return
      const frontier = is_frontier(key, window)
      for (const counter of counters) increment(result, worker, key, counter, 1, frontier)
      increment_regular_or_freestive(result, worker, key, family.prefix, frontier)
      push_event_to_day(result, worker, key, event)
      // A frontier day does not use up the one listing, so a request that begins there is listed
      // on its first day inside the window.
      if (frontier || (isListed && !family.isListedDaily)) return
      push_event_to_global(result, worker, event)
      isListed = true
    })
  }
}

/**
 * A day not yet made counts as unscheduled, and asking does not create it.
 */
function isScheduled({ days }: QuadrantWorker, key: string): boolean {
  return key in days && calculate_flags_for_day(days[key]).scheduled
}

export const digest_sickness = countDays({
  prefix: 'sickness',
  counters: (entry) => ['sickness_count', ...subtypeCount(entry)],
})

export const digest_absences_total = countDays({
  prefix: 'absence',
  // Compensation replaces absence_count but leaves the subtype: a compensated training raises
  // compensated_count and training_count. The count by kind of day still goes under absence.
  counters: (entry, isCompensated) => [
    isCompensated ? 'compensated_count' : 'absence_count',
    ...subtypeCount(entry),
  ],
  compensation: 'absence',
  skipsHours: true,
  isListedDaily: true,
})

export const digest_personal_matters_total = countDays({
  prefix: 'absence',
  // Shares the absence prefix, so these days also raise absence_regular_count or
  // absence_freestive_count, but not absence_count.
  counters: () => ['personal_matter_count'],
  skipsHours: true,
})

export const digest_unpaid_leaves_total = countDays({
  prefix: 'absence',
  counters: () => ['unpaid_leave_count'],
  skipsHours: true,
})

export const digest_remoting_total = countDays({
  prefix: 'remoting',
  // Unlike an absence, a compensated day of remoting keeps its own count and gains the second one.
  counters: (_entry, isCompensated) =>
    isCompensated ? ['remoting_count', 'compensated_count'] : ['remoting_count'],
  compensation: 'remoting',
  skipsHours: true,
})

export const digest_custom_vek_total = countDays({
  prefix: 'custom_vek',
  counters: () => ['custom_vek_count'],
  skipsHours: true,
})

export const digest_covid = countDays({
  prefix: 'covid19',
  // Entries with a startTime are not skipped here, so each scheduled day they touch counts as 1.
  counters: () => ['covid_count'],
  needsSchedule: true,
})
