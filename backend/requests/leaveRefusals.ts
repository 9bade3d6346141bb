import { dayOf } from '../clock.ts'
import { Refusal } from '../httpErrors.ts'
import type { Call } from '../protocol/call.ts'
import { part, type StoredRecord } from '../store.ts'
import { conflict, daysOff, othersOf } from './conflicts.ts'

/** First and last day of a leave; one by the hour has a single day. */
function daysOf(request: StoredRecord): [first: string, last: string] | undefined {
  const { startDate, endDate } = part(request, 'data')
  if (!daysOff[String(request.type)] || !startDate) return undefined
  const first = dayOf(String(startDate))
  return [first, endDate ? dayOf(String(endDate)) : first]
}

/** Refuses leave on days on which the same person is away already. Vacation cannot be taken twice, the rest can. */
export function checkLeave(request: StoredRecord, call: Call): void {
  const days = daysOf(request)
  if (!days || request.force_conflict) return
  const known = call.state.store.find('requests', request._id)
  // Who changes something else about a request does not have to answer for its days again.
  if (known && daysOf(known)?.join() === days.join()) return

  const byTheHour = (one: StoredRecord) => Boolean(part(one, 'data').startTime)
  const conflicts = othersOf(request, call).flatMap((other) => {
    const taken = daysOf(other)
    if (!taken || days[1] < taken[0] || taken[1] < days[0]) return []
    if (byTheHour(request) && byTheHour(other)) return []
    const isDouble = request.type === 'vacation' && other.type === 'vacation'
    return [conflict(daysOff[String(other.type)]!, other, !isDouble)]
  })
  if (conflicts.length) throw new Refusal(400, { type: 400, conflicts })
}
