import {
  addManualDescCode,
  removeManualDescCode,
  type ClockingRequest,
  type LocationMatch,
} from '../ClockingRequest'

export type Direction = 'in' | 'out'

/** What is known of where somebody clocks. */
export type Place =
  | { is: 'matched'; match: LocationMatch }
  /** The position is none of the company's workplaces. */
  | { is: 'elsewhere' }
  /** The phone has not told a position in time. */
  | { is: 'unknown' }

const fields = {
  in: { match: 'start_location_match', noMatch: 'START_NO_MATCHING_LOCATION', unknown: 'START_NO_LOCATION' },
  out: { match: 'stop_location_match', noMatch: 'STOP_NO_MATCHING_LOCATION', unknown: 'STOP_NO_LOCATION' },
} as const

/**
 * Writes into the clocking what the place means for it: away from the workplaces it needs approval, unless the
 * employee may clock anywhere. Every new position of the phone decides anew.
 */
export function settlePlace(
  clocking: ClockingRequest,
  direction: Direction,
  place: Place,
  mayRoam: boolean,
): void {
  const { match, noMatch, unknown } = fields[direction]
  const stored = clocking._original as ClockingRequest | undefined
  // A workplace that has just been picked by hand stays; those that the phone finds lie at some distance.
  const known = clocking.data[match]
  if (known?._id && known.distance === undefined && known._id !== stored?.data[match]?._id) return
  if (place.is === 'matched') {
    delete clocking.itinerant
    delete clocking.auto2manual
    // What was typed by hand stays so, wherever it ends.
    if (direction === 'in' || stored?.subtype === 'auto') clocking.subtype = 'auto'
    clocking.data[match] = place.match
    removeManualDescCode(clocking, noMatch)
    return
  }
  if (mayRoam) {
    clocking.itinerant = true
    if (place.is === 'elsewhere') removeManualDescCode(clocking, noMatch)
    return
  }
  clocking.subtype = 'manual'
  clocking.auto2manual = true
  addManualDescCode(clocking, place.is === 'elsewhere' ? noMatch : unknown)
  if (place.is === 'elsewhere') delete clocking.data[match]
}
