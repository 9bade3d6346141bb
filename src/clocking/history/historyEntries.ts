import dayjs from 'dayjs'
import { getArrayFromRangePlainDates } from '@/clocking/dayPieces'
import { groupBy } from '@/core/lookup'
import type { Presence } from '../ClockingRequest'

/** One of the employee's clockings, or its part on one calendar day. */
export interface HistoryEntry extends Omit<Presence, 'startDate' | 'stopDate'> {
  startDate: Date
  stopDate?: Date
  startsOtherDay?: string
  endsOtherDay?: string
}

/** Whole seconds; what was rejected or canceled counts in the total of a day alone. */
export interface ClockedSeconds {
  total: number
  approved_total: number
  pending_total: number
}

export interface HistoryMonth extends ClockedSeconds {
  label: string
  clockings: HistoryEntry[]
}

export interface HistoryDay extends ClockedSeconds {
  /** Of the month. */
  day: number
  dateText: string
  clockings: HistoryEntry[]
}

const hasStart = (presence: Presence | HistoryEntry): presence is HistoryEntry =>
  presence.startDate instanceof Date

/** The latest first, cut at each midnight. */
export const toHistory = (presences: readonly Presence[]): HistoryEntry[] =>
  presences
    .filter(hasStart)
    .sort((one, other) => other.startDate.getTime() - one.startDate.getTime())
    .flatMap((presence) => {
      const pieces = getArrayFromRangePlainDates(presence.startDate, presence.stopDate)
      // A clocking that began today and is still open has no end yet.
      return pieces.length > 1 ? pieces.map((piece) => ({ ...presence, ...piece })) : [presence]
    })

const HOUR = 3_600_000

/** A report of a night's hours ends by the clock before it begins; by less than an hour a change of the clocks does it. */
function lengthOf(start: Date, stop: Date): number {
  const length = stop.getTime() - start.getTime()
  return length <= -HOUR ? length + 24 * HOUR : Math.max(0, length)
}

function millisecondsOf(clockings: readonly HistoryEntry[], statuses?: readonly string[]): number {
  let sum = 0
  for (const { startDate, stopDate, status } of clockings) {
    if (stopDate && (!statuses || statuses.includes(status ?? ''))) {
      sum += lengthOf(startDate, stopDate)
    }
  }
  return sum
}

const secondsOf = (...sum: Parameters<typeof millisecondsOf>) => Math.floor(millisecondsOf(...sum) / 1000)

export const monthsOf = (history: readonly HistoryEntry[]): HistoryMonth[] =>
  [...groupBy(history, ({ startDate }) => dayjs(startDate).format('MMMM - YYYY'))].map(
    ([label, clockings]) => ({
      label,
      clockings,
      approved_total: secondsOf(clockings, ['done']),
      pending_total: secondsOf(clockings, ['pending']),
      total: secondsOf(clockings, ['done', 'pending']),
    }),
  )

/** The days of a month from its first on; a clocking that is still open is on none. */
export const daysOf = (month: readonly HistoryEntry[]): HistoryDay[] =>
  [
    ...groupBy(
      month.filter(({ stopDate }) => stopDate),
      ({ startDate }) => startDate.getDate(),
    ),
  ]
    .sort(([one], [other]) => one - other)
    .map(([day, clockings]) => ({
      day,
      clockings,
      dateText: dayjs(clockings[0].startDate).format('dddd DD MMM'),
      approved_total: secondsOf(clockings, ['done']),
      pending_total: secondsOf(clockings, ['pending']),
      total: secondsOf(clockings),
    }))
