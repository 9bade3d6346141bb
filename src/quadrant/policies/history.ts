/*
 * Lays out, for each kind of policy, the stretches of time in which one policy applied. The
 * employee's dated assignments and his workplaces are both widened to all time and intersected, so
 * that a new piece begins wherever either changes. Each piece then takes the assigned policy, or
 * else the default of the workplace at its start, or else the company's.
 */
import type {
  DatedAssignment,
  PolicyHistory,
  PolicyKind,
  PolicyPeriod,
  QuadrantCompany,
  Workplace,
} from '../types'
import { addDays, format_key, readDate } from '../time'
import {
  calendars_by_id,
  find_policy,
  find_workplace,
  KINDS,
  type CalendarsById,
  type PolicyHolder,
} from './kinds'

/**
 * The furthest a Date can lie from the epoch in milliseconds, in either direction; beyond it a
 * Date is invalid.
 */
const LAST_INSTANT = 8.64e15

/** Stand for bounds that are open. A year is left before the first, so that days can be taken off it. */
export const OPEN_BEGINNING = new Date(-LAST_INSTANT)
OPEN_BEGINNING.setUTCFullYear(OPEN_BEGINNING.getUTCFullYear() + 1)
export const OPEN_END = new Date(LAST_INSTANT)

/**
 * Both bounds belong to the period, so a neighbour starts on the day after the end.
 */
interface Period {
  start: Date
  end: Date
  _id?: string
}

/** Which policies applied to the employee over time, as his assignments and his workplaces changed. */
export function calculate_policy_histories(
  employee: PolicyHolder | null | undefined,
  company: QuadrantCompany,
  calendars: CalendarsById | undefined = calendars_by_id(company),
): PolicyHistory {
  const contract = employee?.contract_data
  // With an empty history, a lookup by date stays with the current policies.
  if (!contract) return {}
  const workplaces = periods_of(employee.workplace_history, contract.workerplace)
  const workplace_spans = fill_edges(workplaces)
  // Sorting works on a copy, because sort would reorder the list in place.
  const by_start = [...workplaces].sort((a, b) => a.start.getTime() - b.start.getTime())
  const hired = first_day(employee)

  function history_of<K extends PolicyKind>(kind: K): PolicyPeriod<K>[] {
    const { contract_field, default_field } = KINDS[kind]
    // Only for these two kinds does the contract's current id stand in when there are no dated
    // assignments.
    const has_current = kind === 'calendar' || kind === 'contract_data'
    const assigned = periods_of(
      contract!.history?.[kind],
      has_current ? contract![contract_field] : undefined,
    )

    const pieces: PolicyPeriod<K>[] = []
    // For example, A until 31 March and B from 1 April, with a move on 1 June, give A until 31
    // March, B from 1 April to 31 May and B from 1 June.
    for (const { start, end } of intersect(fill_edges(assigned), workplace_spans)) {
      // Only a piece without a beginning is dropped; a bounded one that ended before the hiring
      // stays.
      if (hired && end < hired && start.getTime() === OPEN_BEGINNING.getTime()) continue
      // Looking at the start is enough to place a piece. Where assignments overlap, the one listed
      // first wins.
      const own = assigned.find((period) => period._id && contains(period, start))?._id
      const workplace = own ? undefined : workplace_at(by_start, start, company)
      const id = own || workplace?.[default_field] || company[default_field]
      if (!id) {
        // The empty piece keeps its place in time. Without it, a lookup that takes the latest
        // piece begun would carry the earlier policy on.
        pieces.push({ start, end })
        continue
      }
      const origin = own ? 'employee' : workplace?.[default_field] ? 'workplace' : 'company'
      pieces.push({ start, end, policy: find_policy(kind, id, company, calendars), policy_id: id, origin })
    }
    return pieces
  }

  return {
    calendar: history_of('calendar'),
    contract_data: history_of('contract_data'),
    schedule: history_of('schedule'),
    personal_matters: history_of('personal_matters'),
    blocking_clocking: history_of('blocking_clocking'),
    approval: history_of('approval'),
    itinerant_policy: history_of('itinerant_policy'),
    clocking_device_policy: history_of('clocking_device_policy'),
  }
}

/** The assignments with their missing bounds open; without any, the current one for all time. */
function periods_of(assignments: DatedAssignment[] | undefined, current: string | undefined): Period[] {
  if (!assignments?.length) return current ? [{ start: OPEN_BEGINNING, end: OPEN_END, _id: current }] : []
  return assignments.map(({ start, end, _id }) => ({
    start: readDate(start) ?? OPEN_BEGINNING,
    end: readDate(end) ?? OPEN_END,
    _id,
  }))
}

/** Adds what lies before the first and after the last period, when nothing was assigned. */
function fill_edges(periods: Period[]): Period[] {
  // The list is taken to be in order of time. Gaps between its periods are not filled.
  const first = periods.at(0)
  const last = periods.at(-1)
  if (!first || !last) return [{ start: OPEN_BEGINNING, end: OPEN_END }]
  const filled = [...periods]
  if (!same_day(first.start, OPEN_BEGINNING)) {
    filled.unshift({ start: OPEN_BEGINNING, end: addDays(first.start, -1) })
  }
  // The check also keeps a day from being added to the open end, which is already the last instant
  // a Date can hold.
  if (!same_day(last.end, OPEN_END)) filled.push({ start: addDays(last.end, 1), end: OPEN_END })
  return filled
}

/**
 * A pair that does not overlap gets a start after its end and is filtered out; one that shares a
 * single instant stays.
 */
function intersect(outer: Period[], inner: Period[]): Period[] {
  return outer.flatMap((a) =>
    inner
      .map((b) => ({ start: a.start > b.start ? a.start : b.start, end: a.end < b.end ? a.end : b.end }))
      .filter(({ start, end }) => start <= end),
  )
}

/** The first workplace reaches back and the last one forward without end. */
function workplace_at(by_start: Period[], date: Date, company: QuadrantCompany): Workplace | undefined {
  const period = by_start.find(({ start, end }, i) => {
    return (i === 0 || start <= date) && (i === by_start.length - 1 || end >= date)
  })
  return find_workplace(company, period?._id)
}

/**
 * The earliest start among all employments and the contract; missing or unreadable dates are
 * skipped, and with none left there is no limit.
 */
function first_day({ employment_periods, contract_data }: PolicyHolder): Date | undefined {
  const starts = [...(employment_periods ?? []), contract_data].flatMap((entry) => {
    return readDate(entry?.startDate) ?? []
  })
  return starts.length ? starts.reduce((first, start) => (start < first ? start : first)) : undefined
}

const contains = ({ start, end }: Period, date: Date) => start <= date && end >= date

const same_day = (a: Date, b: Date) => format_key(a) === format_key(b)
