import { fromUTC } from '@/core/dates'
import { readDate } from '@/quadrant/time'
import type { QuadrantEvent } from '@/quadrant/types'
import { records_of } from '@/quadrant/wallClock'
import type { Presence } from '../ClockingRequest'
import type { TeamMember } from './teamDays'

/** A time account as it travels: each event once, and its key wherever it belongs. */
interface AccountReply {
  workers?: { _id: string; events?: string[] }[]
  ref_map?: { events: Record<string, QuadrantEvent | undefined> }
}

/** The lists only name the place. */
const placeOf = (place: QuadrantEvent['location_match_in']) => place && { _id: place._id, name: place.name }

/** The part of an event that the team's week shows. */
function toPresence(event: QuadrantEvent): Presence {
  const { request_id, request_type, status, subtype } = event
  return {
    request_id,
    type: request_type,
    status,
    subtype,
    location_match_in: placeOf(event.location_match_in),
    location_match_out: placeOf(event.location_match_out),
    // By the clock on the wall, written into the UTC fields.
    startDate: fromUTC(readDate(event.start)),
    stopDate: fromUTC(readDate(event.stopDate)),
  } as Presence
}

/** Everybody's clockings in the account; those that are only proposed are his own business. */
export function clockingsOfReply(reply: unknown): TeamMember[] {
  const { workers = [], ref_map } = reply as AccountReply
  if (!ref_map) throw new Error('The backend sent no time account')
  return records_of(workers).map(({ _id, events }) => ({
    _id,
    presences: (events ?? []).flatMap((key) => {
      const event = ref_map.events[key]
      const isClocking = event?.request_type === 'clocking' && readDate(event.start)
      return isClocking && !event.virtual ? toPresence(event) : []
    }),
  }))
}
