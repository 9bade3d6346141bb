import { zoneOffset } from '../quadrant/time/zones'

/** Hours that the zone's clocks are ahead of UTC at that instant; none for a zone that nobody knows. */
export const zoneOffsetInHours = (date: Date, zone: string): number =>
  zoneOffset(zone, date.getTime()) / 3_600_000

let guess: { zone: string | undefined; madeAt: number } | undefined

/**
 * The device's zone as the backend wants to hear it; nothing when it cannot be told. Engines take long to tell, and the
 * addresses of thousands of pictures are made at once, so a guess holds for a second.
 */
export function guessedTimeZone(): string | undefined {
  const now = Date.now()
  if (!guess || Math.abs(now - guess.madeAt) > 1000) {
    guess = { zone: Intl.DateTimeFormat().resolvedOptions().timeZone || undefined, madeAt: now }
  }
  return guess.zone
}

/** Hours to add to local time to reach UTC: a phone in Madrid gives -1 in winter. */
export const deviceOffsetInHours = (): number => new Date().getTimezoneOffset() / 60 || 0
