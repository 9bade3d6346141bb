import { zoneOffset } from '../quadrant/time/zones'

/** Hours that the zone's clocks are ahead of UTC at that instant; none for a zone that nobody knows. */
export const zoneOffsetInHours = (date: Date, zone: string): number =>
  zoneOffset(zone, date.getTime()) / 3_600_000

/** The device's zone as the backend wants to hear it; nothing when it cannot be told. */
export const guessedTimeZone = (): string | undefined =>
  Intl.DateTimeFormat().resolvedOptions().timeZone || undefined

/** Hours to add to local time to reach UTC: a phone in Madrid gives -1 in winter. */
export const deviceOffsetInHours = (): number => new Date().getTimezoneOffset() / 60 || 0
