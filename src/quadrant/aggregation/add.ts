import type { CounterName, DetailName, HoursDetail, QuadrantAggregation } from '../types'
import { aggregate_hours } from './hoursDetail'

/** Adds to a counter, which may have to be made first. A text is read as a number; what is none counts as nothing. */
export function add(record: QuadrantAggregation, counter: CounterName, value: number): void {
  const counters = record as unknown as Record<string, number | undefined>
  counters[counter] = (counters[counter] || 0) + (Number(value) || 0)
}

const details: Partial<Record<string, DetailName>> = {}

/** The name of a counter's twin; kept, since a text that was just put together is slow to look up by. */
export function detail_of(counter: string): DetailName {
  return (details[counter] ??= `${counter}_detail` as DetailName)
}

export function add_hours(record: QuadrantAggregation, detail: DetailName, hours: HoursDetail): void {
  const details = record as unknown as Record<string, HoursDetail | undefined>
  // Most days have no breaks, leaves or overtime; adding nothing need not make a new detail.
  if (!details[detail] || !is_nothing(hours)) details[detail] = aggregate_hours(details[detail], hours)
}

/** The empty lists and maps of all records. There are nine in each, so they are shared until something comes in. */
export const NO_ITEMS: readonly never[] = Object.freeze([])
export const NO_COUNTS: Readonly<Record<string, never>> = Object.freeze({})

/** Without names of its own: a project or a code may be called "constructor". */
export const empty_map = <Value>(): Record<string, Value> => Object.create(null) as Record<string, Value>

export type ListName =
  'tasks' | 'events' | 'schedules' | 'inactive_schedules' | 'deleted_schedules' | 'warnings'

/** Adds to one of the record's lists. */
export function append<List extends ListName>(
  record: QuadrantAggregation,
  list: List,
  item: QuadrantAggregation[List][number],
): void {
  const lists = record as unknown as Record<List, (typeof item)[] | undefined>
  const items = lists[list]
  if (items?.length) items.push(item)
  else lists[list] = [item]
}

/** Counts one more of a name. */
export function count_one(
  record: { schedule_codes: Counts; reductions?: Counts },
  map: 'schedule_codes' | 'reductions',
  name: string | number,
): void {
  if (!record[map] || record[map] === NO_COUNTS) record[map] = empty_map<number>()
  const counts = record[map] as Record<string, number>
  counts[name] = (counts[name] || 0) + 1
}

type Counts = Readonly<Record<string, number>>

const is_nothing = (hours: HoursDetail) =>
  !hours.total_hours &&
  !hours.day_hours &&
  !hours.night_hours &&
  !hours.day_festive &&
  !hours.night_festive &&
  !hours.unassigned_hours
