/*
 * Turns timed requests into hours on one day of a worker. Absences, personal matters, unpaid
 * leaves and remote work share one path, steered by a small family record: an entry is formatted,
 * given a day, measured, cut down to scheduled time where the company asks for it, and added to
 * the named counters. Overtime takes a similar path of its own, because granted hours replace
 * measured ones. A day without contract ends both paths before anything is pushed, and frontier
 * days stay out of the global events.
 */
import { push_event_to_day, push_event_to_global } from '../aggregation'
import { format_event } from '../events'
import { filter_data_by_entity } from '../filters'
import { format_key, is_frontier } from '../time'
import type { AbsenceEntry } from '../types'
import { addHours } from './addHours'
import {
  hoursBetween,
  placeItem,
  split_effective_absence_hours,
  timed_item_day_key,
  type PlacedItem,
} from './clockingParts'
import { compensates, type Compensation } from './compensation'
import type { Digest } from './context'

type HoursName = `${string}_hours`

interface HourFamily {
  counters: (entry: AbsenceEntry, isCompensated: boolean) => HoursName[]
  compensation?: Compensation
  /** Where clockings are measured against schedules, only the hours inside them count… */
  isReconciled?: boolean
  /** …and may take the place of worked ones. */
  countsAsWorked?: boolean
}

/** Makes the digest that counts the hours of requests for a part of a day. */
function countHours(family: HourFamily): Digest<AbsenceEntry> {
  return (result, employee, worker, window) => (entry) => {
    if (!entry.startTime || !entry.start || !entry.end) return
    const context = { result, employee, worker, window }
    const { parametrization } = employee.company
    const isCompensated = compensates(family.compensation, entry, employee)
    const item = format_event(entry, worker, parametrization) as PlacedItem
    // Set before either push, since the global events and the day receive this same object.
    if (isCompensated) item.compensated = true
    const key = timed_item_day_key(item, result, employee, worker, window)
    if (worker.days[key].no_contract) return
    const frontier = is_frontier(key, window)
    if (!frontier) push_event_to_global(result, worker, item)

    const { start, end } = placeItem(item, worker)
    let hours = hoursBetween(start, end, key, employee, worker)
    if (family.isReconciled && parametrization?.reconcile_clocking_schedule) {
      // The cut hours replace the measured ones in every counter below: with work from 9 to 17, an
      // absence from 08:00 to 10:00 leaves 1 hour, one from 18:00 to 20:00 none.
      hours = split_effective_absence_hours(hours, key, item, result, employee, worker, window)
      if (family.countsAsWorked) addHours(context, key, 'worked_hours_reconcile_breaks', hours, frontier)
    }
    for (const counter of family.counters(entry, isCompensated))
      addHours(context, key, counter, hours, frontier)
    push_event_to_day(result, worker, key, item)
  }
}

const subtypeHours = ({ request_subtype }: AbsenceEntry): HoursName[] =>
  request_subtype ? [`${request_subtype}_hours`] : []

/**
 * Compensation swaps the main counter, while the subtype counts either way, so an uncompensated
 * 'test' absence of 2 hours adds 2 to both absence_hours and test_hours.
 */
export const digest_absences_partial = countHours({
  counters: (entry, isCompensated) => [
    isCompensated ? 'compensated_hours' : 'absence_hours',
    ...subtypeHours(entry),
  ],
  compensation: 'absence',
  isReconciled: true,
  countsAsWorked: true,
})

export const digest_personal_matters_partial = countHours({
  counters: () => ['personal_matter_hours'],
  isReconciled: true,
  countsAsWorked: true,
})

export const digest_unpaid_leaves_partial = countHours({
  counters: () => ['unpaid_leave_hours'],
  isReconciled: true,
  countsAsWorked: true,
})

/**
 * Compensation adds a counter here instead of swapping one: 3 compensated hours give 3 in
 * remoting_hours and 3 in compensated_hours.
 */
export const digest_remoting_partial = countHours({
  counters: (_entry, isCompensated) =>
    isCompensated ? ['remoting_hours', 'compensated_hours'] : ['remoting_hours'],
  compensation: 'remoting',
  isReconciled: true,
})

export const digest_custom_vek_partial = countHours({ counters: () => ['custom_vek_hours'] })

export const digest_overtime: Digest<AbsenceEntry> = (result, employee, worker, window) => (entry) => {
  if (!entry.start || !entry.end || filter_data_by_entity(entry, result.quadrant_filter)) return
  const context = { result, employee, worker, window }
  const event = format_event(entry, worker, employee.company.parametrization) as PlacedItem
  const { extra_hours_detail: given, project, location_match_in, location_match_out } = event
  const key = given ? format_key(event.start) : timed_item_day_key(event, result, employee, worker, window)
  if (worker.days[key]?.no_contract) return
  const frontier = is_frontier(key, window)
  if (!frontier) push_event_to_global(result, worker, event)

  const { start, end } = placeItem(event, worker)
  // A grant wins over the clock: 08:00 to 23:00 with 1 hour granted adds 1, while 17:00 to 23:00
  // without a grant adds 6. A grant of zero hours still holds, as it is an object.
  const hours = given ?? hoursBetween(start, end, key, employee, worker)
  const source = { projects: { _id: project }, locations: { location_match_out, location_match_in } }
  addHours(context, key, 'extra_hours', hours, frontier, { event, source })
  push_event_to_day(result, worker, key, event)
}
