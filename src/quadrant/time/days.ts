import { wallClockToInstant } from './zones'

export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

const WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday']

/** What older callers hand over in place of a plain date. */
export interface DateLibraryValue {
  toDate(): Date
}

export function plainDate(date: Date | DateLibraryValue): Date {
  return date instanceof Date ? date : date.toDate()
}

/**
 * A valid date, also from a text or from milliseconds, as other programs write them; a bare "YYYY-MM-DD" is a local day.
 * Nothing for what is no date.
 */
export function readDate(value: unknown): Date | undefined {
  if (value instanceof Date) return Number.isNaN(value.getTime()) ? undefined : value
  if (typeof value === 'number') return readDate(new Date(value))
  if (typeof value !== 'string') return undefined
  const date = /^\d{4}-\d\d-\d\d$/.test(value) ? parse_key_yyyy_mm_dd(value, '-') : new Date(value)
  return Number.isNaN(date.getTime()) ? undefined : date
}

/** The local reading as milliseconds: differences of readings do not feel the clock changes. */
export function wallClock(date: Date): number {
  return date.getTime() - date.getTimezoneOffset() * MINUTE
}

// Days come back for every employee; one text for each keeps the look-ups by key fast.
const keys = new Map<number, string>()

/** The day key, YYYYMMDD, of the local day. */
export function format_key(date: Date | DateLibraryValue): string {
  const day = plainDate(date)
  const digits = day.getFullYear() * 10_000 + (day.getMonth() + 1) * 100 + day.getDate()
  let key = keys.get(digits)
  if (key === undefined) {
    key = String(digits)
    keys.set(digits, key)
  }
  return key
}

/** DD/MM/YYYY. */
export function format_key_classic(date: Date): string {
  const day = String(date.getDate()).padStart(2, '0')
  const month = String(date.getMonth() + 1).padStart(2, '0')
  return `${day}/${month}/${date.getFullYear()}`
}

function midnight(year: number, month: number, day: number, zone?: string): Date {
  const date = new Date(year, month - 1, day)
  // The constructor takes the years 0 to 99 for 1900 to 1999.
  if (year < 100) date.setFullYear(year)
  return zone ? new Date(wallClockToInstant(wallClock(date), zone)) : date
}

/** The local midnight of a day key or, with a zone, the instant of midnight there. */
export function parse_key(key: string | null | undefined, zone?: string): Date | null {
  if (!key) return null
  if (key.length !== 8) {
    console.error('Bad key', key)
    return null
  }
  return midnight(Number(key.slice(0, 4)), Number(key.slice(4, 6)), Number(key.slice(6)), zone)
}

export function parse_key_yyyy_mm_dd(text: string, separator: string, zone?: string): Date {
  const parts = text.split(separator)
  if (parts.length !== 3) throw new Error(`bad date key and separator${text} ${separator}`)
  const [year, month, day] = parts.map(Number)
  return midnight(year, month, day, zone)
}

export function weekDay(date: Date): string {
  return WEEKDAYS[date.getDay()]
}

/** The same time of day, n calendar days later. */
export function addDays(date: Date, n: number): Date {
  const moved = new Date(date)
  moved.setDate(moved.getDate() + n)
  return moved
}

export function subtractDays(date: Date, n: number): Date {
  return addDays(date, -n)
}

export function startOfDay(date: Date): Date {
  const start = new Date(date)
  start.setHours(0, 0, 0, 0)
  return start
}

export function endOfDay(date: Date): Date {
  const end = new Date(date)
  end.setHours(23, 59, 59, 999)
  return end
}

export function diffInDaysBetween(a: Date, b: Date): number {
  return Math.trunc((wallClock(b) - wallClock(a)) / DAY)
}

export function diffInMinutes(a: Date, b: Date): number {
  return Math.trunc((wallClock(b) - wallClock(a)) / MINUTE)
}
