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

/** Puts `convert` of every leaf in its place, through plain objects and lists. */
function replace_leaves(value: unknown, convert: (leaf: unknown) => unknown): unknown {
  if (Array.isArray(value)) {
    for (let i = 0; i < value.length; i++) value[i] = replace_leaves(value[i], convert)
    return value
  }
  if (typeof value !== 'object' || value === null || !is_plain(value)) return convert(value)
  const record = value as Record<string, unknown>
  for (const field of Object.keys(record)) {
    const old = record[field]
    if (old === null) continue
    const converted = replace_leaves(old, convert)
    if (converted !== old) record[field] = converted
  }
  return value
}

function is_plain(value: object): boolean {
  const prototype: unknown = Object.getPrototypeOf(value)
  return prototype === Object.prototype || prototype === null
}

const with_dates = (leaf: unknown) => (typeof leaf === 'string' ? (recognise_date(leaf) ?? leaf) : leaf)

function with_wall_clock_dates(leaf: unknown): unknown {
  const date = with_dates(leaf)
  return date instanceof Date ? fromUTC(date) : date
}

/** A copy in which every date text has become a date. */
export function copy_with_dates<T>(record: T): T {
  return replace_leaves(JSON.parse(JSON.stringify(record)), with_dates) as T
}

/**
 * The engine's own copy of a record. Callers write local wall-clock times into the UTC fields of their dates;
 * here they move to the local fields, so that day keys and times of day are those that people saw on the clock.
 * With `mutate`, the caller's record is converted as well.
 */
export function working_copy<T>(record: T, mutate = false): T {
  if (mutate) {
    replace_leaves(record, with_wall_clock_dates)
    return copy_with_dates(record)
  }
  return replace_leaves(JSON.parse(JSON.stringify(record)), with_wall_clock_dates) as T
}
