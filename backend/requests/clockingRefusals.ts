/*
 * Decides whether a clocking may be stored, and throws a Refusal when it may not. The checks run
 * from the clocking's own times to its effective hours, and then to what the same people have
 * filed already, fetched once through othersOf. The last check gathers all overlaps and leaves, so
 * that one refusal names them together.
 */
import { dayOf } from '../clock.ts'
import { Refusal } from '../httpErrors.ts'
import type { Call } from '../protocol/call.ts'
import { part, type StoredRecord } from '../store.ts'
import { conflict, daysOff, othersOf } from './conflicts.ts'

/** Phones' clocks differ a little from this one. */
const TOLERANCE = 120_000

const timeOf = (value: unknown) => (typeof value === 'string' ? Date.parse(value) : NaN)

/** Refuses a clocking that cannot be true, or that something else stands in the way of. */
export function checkClocking(clocking: StoredRecord, call: Call): void {
  const data = part(clocking, 'data')
  // A missing date becomes NaN, for which the comparisons with now are false, so a clocking
  // without an end passes them.
  const [start, stop] = [timeOf(data.startDate), timeOf(data.stopDate)]
  const now = call.state.now().getTime()
  if (start > now + TOLERANCE || stop > now + TOLERANCE)
    throw new Refusal(400, { code: 'clocking_future_dates' })
  if (exceedsLimit(data.effective_time_clocking_hours_date, call)) {
    throw new Refusal(400, { code: 'effective_time_clocking_limit_exceeded' })
  }

  const others = othersOf(clocking, call)
  // Stands before the look at force_conflict, so forcing does not get a second open clocking
  // through.
  if (!data.stopDate && others.some(isOpen)) throw new Refusal(400, { code: 'cannot_open_new_clocking' })
  if (clocking.force_conflict) return
  // A clocking that is still open is measured up to now.
  const conflicts = [...overlaps(start, stop || now, others), ...leaves(String(data.startDate), others)]
  if (conflicts.length) throw new Refusal(400, { type: 400, conflicts })
}

/** Durations are times of day on the phone's clock, which is Madrid's. */
function exceedsLimit(duration: unknown, { state, companyId }: Call): boolean {
  const company = state.store.find('companies', companyId)
  const limit = Number(company && part(company, 'parametrization').limit_effective_time_hours)
  // No company, no limit and a limit of zero all mean that nothing is refused.
  if (!limit || typeof duration !== 'string') return false
  const midnight = timeOf(`${dayOf(duration)}T00:00:00+01:00`)
  // With a limit of 8, a duration of 08:30 at +01:00 gives 30,600,000 ms against 28,800,000 and is
  // refused.
  return timeOf(duration) - midnight > limit * 3_600_000
}

const isOpen = (request: StoredRecord) => request.type === 'clocking' && !part(request, 'data').stopDate

const overlaps = (start: number, stop: number, others: readonly StoredRecord[]) =>
  others
    .filter((request) => {
      if (request.type !== 'clocking') return false
      const { startDate, stopDate } = part(request, 'data')
      // Both comparisons are strict: 09:00 to 13:00 and 13:00 to 17:00 do not overlap. Others
      // without an end are left out.
      return stopDate && timeOf(startDate) < stop && start < timeOf(stopDate)
    })
    .map((request) => conflict('existing_clocking', request, false))

/** Somebody who is away by whole days may have come to work all the same. */
const leaves = (startDate: string, others: readonly StoredRecord[]) =>
  others.flatMap((request) => {
    const type = daysOff[String(request.type)]
    const data = part(request, 'data')
    // Only leave that is approved and has both dates counts; its first and last day are both
    // included below.
    if (!type || request.status !== 'done' || !data.startDate || !data.endDate) return []
    const day = dayOf(startDate)
    const isAway = dayOf(String(data.startDate)) <= day && day <= dayOf(String(data.endDate))
    return isAway ? [conflict(type, request, true)] : []
  })
