import { getArrayFromRangePlainDates } from '@/clocking/dayPieces'
import type { ClockingWeekEvent, Presence } from './ClockingRequest'
import type { Week } from '@/core/weeks'

interface OwnWeek {
  events: ClockingWeekEvent[]
  /** The clocking that waits for its end. */
  open?: Presence
}

/** Nobody can clock out of what was canceled. */
const isOpenClocking = ({ type, status, stopDate }: Presence) =>
  !stopDate && type === 'clocking' && status !== 'canceled'

/** Whether the clocking takes place in the week, at least in part. */
export function isDuring({ start, end }: Week, { startDate, stopDate }: Presence, now = new Date()): boolean {
  if (!startDate || startDate > end) return false
  return startDate >= start || (stopDate ?? now) > start
}

/** What the week lists: one entry for each calendar day of a clocking. */
export function toClockingWeekEvents(presences: readonly Presence[], now = new Date()): OwnWeek {
  const events: ClockingWeekEvent[] = []
  let open: Presence | undefined
  for (const presence of presences) {
    const { startDate, stopDate } = presence
    if (!(startDate instanceof Date)) continue
    const isOpen = isOpenClocking(presence)
    if (isOpen) open = presence
    const end = stopDate ?? (presence.type === 'clocking' ? now : undefined)
    // A report of hours has no end until it is finished, and no place in the day.
    if (!(end instanceof Date)) continue

    const pieces = getArrayFromRangePlainDates(startDate, end)
    const whole = pieces.length > 1 && {
      presence_start: startDate,
      presence_end: stopDate instanceof Date ? stopDate : undefined,
    }
    for (const [index, piece] of pieces.entries()) {
      events.push({
        ...presence,
        ...whole,
        startTime: piece.startDate,
        endTime: piece.stopDate,
        isOpen: !stopDate && index === pieces.length - 1,
      })
    }
  }
  return { events, open }
}

/**
 * The night's work that goes on into a week. The backend counts it with the week in which it began, and without it nobody
 * could clock out on a Monday morning.
 */
export function carriedOver(
  { start }: Pick<Week, 'start'>,
  all: readonly Presence[],
  known: readonly Presence[],
): Presence[] {
  const ids = new Set(known.map(({ request_id }) => request_id))
  return all.filter(({ request_id, type, startDate, stopDate }) => {
    const isFromBefore = type === 'clocking' && startDate instanceof Date && startDate < start
    return isFromBefore && !(stopDate && stopDate <= start) && !ids.has(request_id)
  })
}
