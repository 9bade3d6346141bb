import { fromUTC, inferTypes } from '@/core/dates'
import type { QuadrantEvent } from '@/quadrant/types'
import type { Presence } from '../ClockingRequest'
import type { TeamMember } from './teamDays'

/** A time account as it travels: each event once, and its key wherever it belongs. */
interface AccountReply {
  workers?: { _id: string; events?: string[] }[]
  ref_map: { events: Record<string, QuadrantEvent | undefined> }
}

/** The lists only name the place. */
const placeOf = (place: QuadrantEvent['location_match_in']) => place && { _id: place._id, name: place.name }

/** The part of an event that the team's week shows. */
function toPresence(event: QuadrantEvent): Presence {
  const { request_id, request_type, status, subtype } = event
  const { start, stopDate } = inferTypes({ start: event.start, stopDate: event.stopDate })
  return {
    request_id,
    type: request_type,
    status,
    subtype,
    location_match_in: placeOf(event.location_match_in),
    location_match_out: placeOf(event.location_match_out),
    // By the clock on the wall, written into the UTC fields.
    startDate: fromUTC(start),
    stopDate: fromUTC(stopDate),
  } as Presence
}

/** Everybody's clockings in the account; those that are only proposed are his own business. */
export const clockingsOfReply = ({ workers = [], ref_map }: AccountReply): TeamMember[] =>
  workers.map(({ _id, events = [] }) => ({
    _id,
    presences: events.flatMap((key) => {
      const event = ref_map.events[key]
      return event?.request_type === 'clocking' && !event.virtual ? toPresence(event) : []
    }),
  }))
