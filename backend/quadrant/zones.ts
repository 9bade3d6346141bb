import { zoneOffset } from '../../src/quadrant/time/zones.ts'
import { shiftClock } from '../clock.ts'

const usualZone = 'Europe/Madrid'

/** The zone that a phone names, if there is one by that name. */
export function knownZone(name: string | undefined): string {
  try {
    return new Intl.DateTimeFormat('en', { timeZone: name ?? usualZone }).resolvedOptions().timeZone
  } catch {
    return usualZone
  }
}

/** Does some work as if this machine stood in another zone. Nothing else runs meanwhile. */
export function inZone<Result>(zone: string, work: () => Result): Result {
  const own = process.env.TZ
  process.env.TZ = zone
  try {
    return work()
  } finally {
    if (own === undefined) delete process.env.TZ
    else process.env.TZ = own
  }
}

/** Does some work in UTC, where clocks meanwhile show the time of this zone. */
export function onClockOf<Result>(zone: string, work: () => Result): Result {
  const RealDate = Date
  shiftClock(zoneOffset(zone, Date.now()))
  try {
    return inZone('UTC', work)
  } finally {
    globalThis.Date = RealDate
  }
}
