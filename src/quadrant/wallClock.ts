import { fromUTC } from '../core/dates'

/**
 * The date that a text names, if it names one. Stricter than the app's own rule for replies: a bare day
 * ("2024-03-05") or a reference that happens to end in "Z" stays a text.
 */
function recognise_date(text: string): Date | undefined {
  if (text.indexOf('Z') !== text.length - 1 || text.length < 5) return undefined
  if (!text.includes('T') || !text.includes(':') || text.includes(' ') || text.includes(',')) return undefined
  const date = new Date(text)
  return Number.isNaN(date.getTime()) ? undefined : date
}

/** What JSON text would keep of a value, with every date converted. One walk costs half of writing and reading. */
function copy(value: unknown, convert: (date: Date) => Date): unknown {
  if (typeof value === 'string') {
    const date = recognise_date(value)
    return date ? convert(date) : value
  }
  if (typeof value === 'number') return Number.isFinite(value) ? value : null
  if (typeof value !== 'object' || value === null) return typeof value === 'function' ? undefined : value
  if (value instanceof Date) return Number.isNaN(value.getTime()) ? null : convert(value)
  if (Array.isArray(value)) return value.map((item) => copy(item, convert) ?? null)
  if (has_own_text(value)) return copy(value.toJSON(), convert)

  const record: Record<string, unknown> = {}
  for (const field in value) {
    const item = copy((value as Record<string, unknown>)[field], convert)
    if (item === undefined) continue
    // A hole in a list is no record; only among the days of a week or cycle does the place count.
    record[field] =
      Array.isArray(item) && field !== 'days' && item.includes(null) ? item.filter(is_known) : item
  }
  return record
}

const is_known = (item: unknown) => item !== null

/** Values of a date library say themselves how they are written. */
const has_own_text = (value: object): value is { toJSON(): unknown } =>
  'toJSON' in value && typeof value.toJSON === 'function'

/** Moves every date to the wall clock, in place, through plain objects and lists. */
function convert_in_place(value: unknown): unknown {
  if (typeof value === 'string') {
    const date = recognise_date(value)
    return date ? fromUTC(date) : value
  }
  if (value instanceof Date) return fromUTC(value)
  if (Array.isArray(value) || is_plain(value)) {
    const holder = value as Record<string, unknown>
    for (const field of Object.keys(holder)) holder[field] = convert_in_place(holder[field])
  }
  return value
}

function is_plain(value: unknown): boolean {
  if (typeof value !== 'object' || value === null) return false
  const prototype: unknown = Object.getPrototypeOf(value)
  return prototype === Object.prototype || prototype === null
}

/** A copy in which every date text has become a date. */
export function copy_with_dates<T>(record: T): T {
  return copy(record, (date) => new Date(date)) as T
}

/**
 * The engine's own copy of a record. Callers write local wall-clock times into the UTC fields of their dates;
 * here they move to the local fields, so that day keys and times of day are those that people saw on the clock.
 * With `mutate`, the caller's record is converted as well.
 */
export function working_copy<T>(record: T, mutate = false): T {
  if (!mutate) return copy(record, fromUTC) as T
  convert_in_place(record)
  return copy_with_dates(record)
}

/** The records of a list, without anything else: one bad entry must not cost the others their account. */
export const records_of = <T>(list: readonly T[] | null | undefined): T[] =>
  Array.isArray(list) ? list.filter((item) => typeof item === 'object' && item !== null) : []

/** A number as stored, or nothing: a text in its place would spoil every sum that it enters. */
export const number_of = (value: unknown): number => {
  const number = Number(value)
  return Number.isFinite(number) ? number : 0
}
