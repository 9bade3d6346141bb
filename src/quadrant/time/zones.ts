import type { QuadrantEvent } from '../types'

export const DEFAULT_ZONE = 'Europe/Madrid'

// Asking the platform for an offset is slow, so its answers are kept. Between two clock changes lie weeks,
// so a block of days with one offset at both ends has it throughout; only around a change is every quarter
// of an hour looked up on its own.
const QUARTER = 15 * 60_000
const DAY = 96 * QUARTER
const BLOCK = 8 * DAY

interface Zone {
  format: Intl.DateTimeFormat
  /** Offset of each block, or null where the clocks change. */
  blocks: Map<number, number | null>
  quarters: Map<number, number>
}

/** Null stands for a name that the platform does not know. */
const zones = new Map<string, Zone | null>()

function openZone(name: string): Zone | null {
  try {
    const format = new Intl.DateTimeFormat('en-US', {
      timeZone: name,
      calendar: 'gregory',
      numberingSystem: 'latn',
      hourCycle: 'h23',
      year: 'numeric',
      month: 'numeric',
      day: 'numeric',
      hour: 'numeric',
      minute: 'numeric',
      second: 'numeric',
    })
    return { format, blocks: new Map(), quarters: new Map() }
  } catch {
    return null
  }
}

function askOffset(zone: Zone, instant: number): number {
  const fields: Partial<Record<Intl.DateTimeFormatPartTypes, number>> = {}
  for (const part of zone.format.formatToParts(instant)) fields[part.type] = Number(part.value)
  const { year = 0, month = 1, day = 1, hour = 0, minute = 0, second = 0 } = fields
  return Date.UTC(year, month - 1, day, hour, minute, second) - Math.floor(instant / 1000) * 1000
}

/** How far the zone's clock is ahead of UTC at an instant, in milliseconds; 0 for an unknown zone. */
export function zoneOffset(name: string | undefined, instant: number): number {
  if (!name || !Number.isFinite(instant)) return 0
  let zone = zones.get(name)
  if (zone === undefined) {
    zone = openZone(name)
    zones.set(name, zone)
  }
  if (!zone) return 0

  const block = Math.floor(instant / BLOCK)
  let offset = zone.blocks.get(block)
  if (offset === undefined) {
    const first = askOffset(zone, block * BLOCK)
    offset = first === askOffset(zone, (block + 1) * BLOCK) ? first : null
    zone.blocks.set(block, offset)
  }
  if (offset !== null) return offset

  const quarter = Math.floor(instant / QUARTER)
  offset = zone.quarters.get(quarter) ?? askOffset(zone, quarter * QUARTER)
  zone.quarters.set(quarter, offset)
  return offset
}

/**
 * The instant at which the zone's clock shows a reading, given as milliseconds. As with local dates, a reading
 * that comes twice is the first one, and one that is left out lies as far behind the change as it says.
 */
export function wallClockToInstant(reading: number, zone: string | undefined): number {
  const before = zoneOffset(zone, reading - DAY)
  const after = zoneOffset(zone, reading + DAY)
  if (before === after) return reading - before
  const early = reading - before
  const late = reading - after
  const useLate = zoneOffset(zone, early) !== before && zoneOffset(zone, late) === after
  return useLate ? late : early
}

/** The instant at which the zone's clock shows the local date of the day and the local time of day. */
export function merge_tz(day: Date, time: Date, zone: string | undefined): Date {
  const reading = Date.UTC(
    day.getFullYear(),
    day.getMonth(),
    day.getDate(),
    time.getHours(),
    time.getMinutes(),
    time.getSeconds(),
  )
  const instant = wallClockToInstant(reading, zone)
  // Mostly the phone is in the employee's zone, and there are very many of these dates.
  return day === time && instant === day.getTime() ? day : new Date(instant)
}

/** The date with its local time moved on by the zone's offset. */
export function undo_tz(date: Date, zone: string | undefined): Date {
  const moved = new Date(date)
  const minutes = zoneOffset(zone, date.getTime()) / 60_000
  moved.setHours(date.getHours(), date.getMinutes() + minutes, date.getSeconds(), 0)
  return moved
}

/** Now, as a date whose local fields show the zone's clock. */
export function new_date_in_timezone(zone: string | undefined): Date {
  const now = Date.now()
  const there = new Date(now + zoneOffset(zone, now))
  // The day comes from the zone as well: around midnight it is another one there.
  return new Date(
    there.getUTCFullYear(),
    there.getUTCMonth(),
    there.getUTCDate(),
    there.getUTCHours(),
    there.getUTCMinutes(),
    there.getUTCSeconds(),
    there.getUTCMilliseconds(),
  )
}

/** Where something that still goes on ends for now, on the employee's clock. */
export function newEndDate(item: Pick<QuadrantEvent, 'tz'>, worker: { tz?: string }): Date {
  return new_date_in_timezone(item.tz?.timezone || worker.tz || DEFAULT_ZONE)
}
