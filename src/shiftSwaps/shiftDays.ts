import dayjs from 'dayjs'
import type { ShiftCandidate } from './swapRecord'

/** By day, as "20250203". */
export type ShiftsByDay = Record<string, { schedules?: (ShiftCandidate | null)[] | null } | null>

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null

/** Each search wraps its days in its own way. */
export function daysIn(reply: unknown): ShiftsByDay {
  const holder = Array.isArray(reply) ? (reply as unknown[])[0] : reply
  if (!isObject(holder)) return {}
  return (holder.days ?? holder.alternatives ?? holder) as ShiftsByDay
}

export interface DayOfShifts {
  key: string
  day: Date
  /** In the order in which they start. */
  hours: { start: Date; shifts: ShiftCandidate[] }[]
}

/** The key names a day of the calendar, wherever the phone is. */
const dayOfKey = (key: string) =>
  new Date(Number(key.slice(0, 4)), Number(key.slice(4, 6)) - 1, Number(key.slice(6, 8)))

export function groupShifts(days: ShiftsByDay): DayOfShifts[] {
  return Object.keys(days)
    .sort()
    .map((key) => {
      const byStart = new Map<number, ShiftCandidate[]>()
      for (const shift of days[key]?.schedules ?? []) {
        if (!shift) continue
        const start = new Date(shift.start).getTime()
        byStart.set(start, [...(byStart.get(start) ?? []), shift])
      }
      const hours = [...byStart].sort(([one], [other]) => one - other)
      return {
        key,
        day: dayOfKey(key),
        hours: hours.map(([start, shifts]) => ({ start: new Date(start), shifts })),
      }
    })
    .filter(({ hours }) => hours.length > 0)
}

export const hoursText = (from: Date, to: Date): string =>
  [from, to].map((time) => dayjs(time).format('HH:mm')).join(' - ')
