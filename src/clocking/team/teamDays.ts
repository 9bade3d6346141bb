import { inSlices } from '@/core/slices'
import type { ClockingWeekEvent, Presence } from '../ClockingRequest'
import { byDay } from '../dayIndex'
import { isDuring, toClockingWeekEvents } from '../toClockingWeekEvents'
import { isWithin, type Week } from '@/core/weeks'

export interface TeamMember {
  _id: string
  presences?: readonly Presence[]
}

/** What one person has clocked on one day. */
export interface TeamDayGroup {
  employee_id: string
  clockings: ClockingWeekEvent[]
}

/** By the key of the day. */
export type TeamDays = ReadonlyMap<string, readonly TeamDayGroup[]>

/**
 * Who was at work on the days of the range. Others are left alone: people bring the clockings of years along, and a
 * company has thousands of people, so the screen also gets its turn in between.
 */
export async function teamDays(
  people: readonly TeamMember[],
  range: Week,
  now = new Date(),
): Promise<TeamDays> {
  const days = new Map<string, TeamDayGroup[]>()
  await inSlices(people, ({ _id, presences = [] }) => {
    const near = presences.filter((presence) => isDuring(range, presence, now))
    const events = toClockingWeekEvents(near, now).events.filter(({ startTime }) =>
      isWithin(startTime, range),
    )
    for (const [day, clockings] of byDay(events, ({ startTime }) => startTime)) {
      const group = { employee_id: _id, clockings }
      const groups = days.get(day)
      if (groups) groups.push(group)
      else days.set(day, [group])
    }
  })
  return days
}

/** The finished clockings typed by hand that wait to be approved, by person. */
export function pendingClockings(people: readonly TeamMember[]): Map<string, Presence[]> {
  const pending = new Map<string, Presence[]>()
  for (const { _id, presences = [] } of people) {
    const own = presences.filter(
      ({ status, subtype, startDate, stopDate }) =>
        status === 'pending' && subtype === 'manual' && startDate && stopDate,
    )
    if (own.length) pending.set(_id, own)
  }
  return pending
}
