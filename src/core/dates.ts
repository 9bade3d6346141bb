import { format_key_classic, readDate } from '../quadrant/time/days'
import { DEFAULT_ZONE, zoneOffset } from '../quadrant/time/zones'
import { rootScope } from './rootScope'
import { zoneOffsetInHours } from './timeZone'

/** Anything that JSON can hold, with dates in place of their texts. */
type Json = unknown

const isPlainObject = (value: unknown): value is Record<string, Json> => {
  if (typeof value !== 'object' || value === null) return false
  const prototype: unknown = Object.getPrototypeOf(value)
  return prototype === Object.prototype || prototype === null
}

/** Year, month, day, "T", time and "Z": the only form in which the backend writes an instant. */
const instantText = /^[+-]?\d{4,6}-\d\d-\d\dT\d\d:\d\d(:\d\d([.]\d+)?)?Z$/
/** The same with an offset; such a text stays one in a record, but both sides of a delta read it as a date. */
const instantWithOffsetText = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d([.]\d+)?[+-]\d\d:\d\d$/

const CODE_Z = 90

/**
 * Whether a text stands for an instant. Codes that merely end in "Z" must stay texts: turned into dates they
 * would be stored changed.
 */
export const isDate = (value: unknown): boolean => typedText(value) !== value

/** The date that a text stands for, else the value itself. */
function typedText(value: Json): Json {
  // The last character settles nearly every text of a reply without a pattern match.
  if (typeof value !== 'string' || value.charCodeAt(value.length - 1) !== CODE_Z) return value
  if (!instantText.test(value)) return value
  const date = new Date(value)
  return Number.isNaN(date.getTime()) ? value : date
}

export const isOid = (value: unknown): value is string =>
  typeof value === 'string' && /^[\da-f]{24}$/i.test(value)

/** JSON has no dates: turns the texts of instants back into dates, in place and at every depth. */
export function inferTypes<Value>(value: Value): Value {
  return mapValues(value, typedText) as Value
}

/** Replaces every single value inside objects and lists, which stay the same objects. */
function mapValues(value: Json, change: (single: Json) => Json): Json {
  if (value === null || value === undefined) return value
  if (Array.isArray(value)) {
    for (let i = 0; i < value.length; i++) {
      const item: Json = value[i]
      const changed = mapValues(item, change)
      if (changed !== item) value[i] = changed
    }
    return value
  }
  if (typeof value === 'object' && isPlainObject(value)) {
    for (const key in value) {
      const item = value[key]
      const changed = mapValues(item, change)
      if (changed !== item) value[key] = changed
    }
    return value
  }
  return change(value)
}

/** A deep copy that keeps dates; what JSON cannot hold is left out of it. */
export function clone<Value>(value: Value): Value {
  if (!value) return value
  return inferTypes(JSON.parse(JSON.stringify(value)) as Value)
}

/**
 * The copy from which the next update is diffed: what JSON text would keep of the record, read back with its
 * dates.
 */
export function snapshotOf<Value>(value: Value): Value {
  return copyForDelta(value) as Value
}

function copyForDelta(value: Json): Json {
  if (typeof value === 'string') return isInstant(value) ? new Date(value) : value
  if (typeof value === 'number') return Number.isFinite(value) ? value : null
  if (typeof value !== 'object' || value === null) return typeof value === 'function' ? undefined : value
  if (Array.isArray(value)) {
    const copy: Json[] = new Array(value.length)
    for (let i = 0; i < value.length; i++) copy[i] = copyForDelta(value[i]) ?? null
    return copy
  }
  if (value instanceof Date) return Number.isNaN(value.getTime()) ? null : new Date(value)
  // The date library's own values, for instance, travel as texts.
  if ('toJSON' in value && typeof value.toJSON === 'function') return copyForDelta(value.toJSON())
  const copy: Record<string, Json> = {}
  for (const key in value as Record<string, Json>) {
    if (key === '_original') continue
    const item = copyForDelta((value as Record<string, Json>)[key])
    if (item !== undefined) copy[key] = item
  }
  return copy
}

/** Most texts of a record are short names, so the length spares them the pattern. */
const isInstant = (text: string): boolean =>
  isDate(text) || (text.length > 24 && instantWithOffsetText.test(text) && !Number.isNaN(Date.parse(text)))

/** Merges the source into the target, which must be an object or list wherever the source is one. */
export function merge<Target>(target: Target, source: unknown): Target {
  if (source === null || source === undefined) return target
  if (isPlainObject(source) || Array.isArray(source)) {
    const into = target as Record<string, Json>
    for (const [key, value] of Object.entries(source)) {
      if (value === null || value === undefined) continue
      into[key] = into[key] || Array.isArray(source) ? merge(into[key], value) : value
    }
    return target
  }
  return inferTypes(source) as Target
}

/**
 * The date whose UTC fields are the local fields of the given one: a wall-clock time that travels as UTC. Nothing for what
 * is no date.
 */
export function toUTC<Value extends Date | string | null | undefined>(
  value: Value,
): Value extends null | undefined ? Value : Date
export function toUTC(value: Date | string | null | undefined): Date | string | null | undefined {
  if (!value) return value
  const date = readDate(value)
  if (!date) return undefined
  return new Date(
    Date.UTC(
      date.getFullYear(),
      date.getMonth(),
      date.getDate(),
      date.getHours(),
      date.getMinutes(),
      date.getSeconds(),
      date.getMilliseconds(),
    ),
  )
}

/** The date whose local fields are the UTC fields of the given one, or nothing. */
export function fromUTC<Value extends Date | string | null | undefined>(
  value: Value,
): Value extends null | undefined ? Value : Date
export function fromUTC(value: Date | string | null | undefined): Date | string | null | undefined {
  if (!value) return value
  const date = readDate(value)
  if (!date) return undefined
  return new Date(
    date.getUTCFullYear(),
    date.getUTCMonth(),
    date.getUTCDate(),
    date.getUTCHours(),
    date.getUTCMinutes(),
    date.getUTCSeconds(),
    date.getUTCMilliseconds(),
  )
}

/**
 * The day that a stored date stands for, as its local midnight; for fields that hold whole days only. A day is stored as
 * midnight where it was written: on another phone, in Greenwich by the newer forms, or in the company's zone. Elsewhere
 * the instant can fall on the day before. Nothing for a broken date.
 */
export function calendarDay(value: Date | string | null | undefined): Date | undefined {
  const read = readDate(value)
  const date = read && new Date(read)
  return date && (storedDay(date) ?? new Date(date.getFullYear(), date.getMonth(), date.getDate()))
}

/** Such as "05/03/2026"; empty where there is no day. */
export function calendarDayText(value: Date | string | null | undefined): string {
  const day = calendarDay(value)
  return day ? format_key_classic(day) : ''
}

/** The same where a date may be a time as well: nothing unless it is midnight somewhere that writes days. */
export function storedDay(date: Date): Date | undefined {
  if (date.getHours() + date.getMinutes() + date.getSeconds() + date.getMilliseconds() === 0) return date
  if (isBareDay(date)) return fromUTC(date)
  const there = new Date(date.getTime() + zoneOffset(companyZone(), date.getTime()))
  return isBareDay(there) ? fromUTC(there) : undefined
}

const companyZone = () => rootScope.company?.timezone || DEFAULT_ZONE

const isBareDay = (date: Date) => date.getTime() % 86_400_000 === 0

/** Whether both are known and the first stands for a later day, however each of them is stored. */
export function isDayAfter(one: Date | null | undefined, other: Date | null | undefined): boolean {
  const [day, otherDay] = [calendarDay(one), calendarDay(other)]
  return Boolean(day && otherDay && day > otherDay)
}

/**
 * Moves every date inside the value to its wall-clock form, in place; the schedule engine computes on that.
 * The device's own zone at each date decides, so a summer date moves by the summer offset.
 */
export function fixMobileDatesInPatch<Value>(value: Value, _offset?: number, _timezone?: string): Value {
  return mapValues(value, (single) => {
    if (isDate(single)) return toUTC(new Date(single as string)).toISOString()
    if (single instanceof Date) return Number.isNaN(single.getTime()) ? single : toUTC(single)
    return single
  }) as Value
}
export const fixMobileDatesIn = fixMobileDatesInPatch

/** Reads the device's wall-clock time of every date inside the value as a time in the given zone. */
export function fixMobileDatesOut<Value>(value: Value, offset: number, timezone?: string): Value {
  return mapValues(value, (single) => {
    if (!(single instanceof Date) || Number.isNaN(single.getTime())) return single
    return new Date(toUTC(single).getTime() + calculateOffset(single, offset, timezone) * 3_600_000)
  }) as Value
}

/** The offset of a zone at a date, in hours and with the web view's sign: Madrid gives -1 in winter. */
export function calculateOffset(date: Date, offset: number, timezone?: string): number {
  if (!timezone) {
    console.log('ERROR NO TIMEZONE')
    return offset
  }
  let zone = timezone
  if (zone === 'UTC' && offset !== 0) {
    console.log('Problematic date', date, offset, timezone)
    zone = 'Europe/Madrid'
  } else if (offset === 0 && (zone === 'Europe/Madrid' || zone === 'Europe/Amsterdam')) {
    console.log('Problematic date setting to UTC from Madrid')
    zone = 'UTC'
  }
  return -zoneOffsetInHours(date, zone) || 0
}
