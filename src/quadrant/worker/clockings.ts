import { placeItem } from '../digests/clockingParts'
import { addDays, DAY, HOUR, date_range_filter, format_key, wallClock } from '../time'
import type { DigestWindow, Presence, QuadrantEmployeeInput, QuadrantWorker } from '../types'

/** The clockings that touch the window; an open one runs until now. */
export function gather_clockings(
  employee: QuadrantEmployeeInput,
  worker: QuadrantWorker,
  window: DigestWindow,
): Presence[] {
  const is_in_window = date_range_filter({ $gte: window.frontier_gte, $lte: window.frontier_lte })
  return (employee.presences ?? []).filter((clocking) => {
    if (clocking.status === 'canceled' || clocking.status === 'rejected') return false
    if (!place_clocking(clocking, worker)) return false
    clocking.type = 'clocking'
    return is_in_window(clocking)
  })
}

function place_clocking(clocking: Presence, worker: QuadrantWorker): boolean {
  const { startDate, stopDate } = clocking
  const has_stopped = stopDate instanceof Date
  if (!(startDate instanceof Date) || (stopDate && !has_stopped)) {
    console.error('ERROR Bad start or end, ignoring presence', clocking._id)
    return false
  }
  clocking.start = has_seen_clocks_put_back(clocking) ? new Date(startDate.getTime() - HOUR) : startDate
  clocking.end = has_stopped ? stopDate : undefined
  if (!clocking.end) {
    // By the clock that has placed its start: elsewhere than at the workplace, another one would add hours.
    const now = new Date()
    clocking.open = true
    // A clock that runs ahead must not make the clocking end before it starts: that would count as a whole day.
    clocking.end = now < startDate ? startDate : now
  }
  if (is_forgotten(startDate, clocking.end, worker)) {
    clocking.closing_error = true
    clocking.end = new Date(startDate.getTime() + 1000)
  }
  return true
}

/** There may be a meal between two shifts, and whoever relieves somebody may be late. */
const LEEWAY = 2 * HOUR

/** Nobody works for a whole day, unless he is planned to, be it in several shifts. */
function is_forgotten(start: Date, end: Date, worker: QuadrantWorker): boolean {
  const length = wallClock(end) - wallClock(start)
  if (length < DAY) return false
  const placed = placeItem({ start, end }, worker)
  const [first, last] = [wallClock(placed.start), wallClock(placed.end)]
  const planned = [-1, 0, 1].flatMap((offset) => planned_on(addDays(start, offset), worker))
  return !planned.some(({ from, to }) => {
    const shared = Math.min(last, to) - Math.max(first, from)
    return shared > length / 2 && length <= to - from + LEEWAY
  })
}

/** When somebody is planned to work on a day. Its shifts that follow each other are one; being on call is no work. */
function planned_on(date: Date, { days }: QuadrantWorker): { from: number; to: number }[] {
  const shifts = (days[format_key(date)]?.schedules ?? [])
    .flatMap(({ start, end, availability, total_flex }) =>
      start && end && !availability && !total_flex ? [{ from: wallClock(start), to: wallClock(end) }] : [],
    )
    .sort((one, other) => one.from - other.from)
  const joined: typeof shifts = []
  for (const shift of shifts) {
    const previous = joined.at(-1)
    if (previous && shift.from <= previous.to + LEEWAY) previous.to = Math.max(previous.to, shift.to)
    else joined.push(shift)
  }
  return joined
}

/**
 * In the hour that comes twice a clocking can end before it begins, and would count as a whole day. Reports of hours know
 * only times of day: with them such an end is on the next one.
 */
function has_seen_clocks_put_back({ type, startDate, stopDate }: Presence): boolean {
  if (type !== 'clocking' || !(startDate instanceof Date) || !(stopDate instanceof Date)) return false
  const back = wallClock(startDate) - wallClock(stopDate)
  return back > 0 && back < HOUR
}
