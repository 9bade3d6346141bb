import { dayKey } from '../dayIndex'
import type { ClockingWeekEvent } from '../ClockingRequest'

/** A clocking of somebody whom the user leads, or its part on one calendar day. */
export interface TeamClockingEntry extends ClockingWeekEvent {
  employee_id: string
}

/** What one person has clocked on one day, in the order of the source. */
export interface TeamDayGroup {
  employee_id: string
  clockings: TeamClockingEntry[]
}

/** Sorted into days, and within each into people, in one pass: a company has thousands of clockings a week. */
export function groupTeamDays(entries: readonly TeamClockingEntry[]): Map<string, TeamDayGroup[]> {
  const days = new Map<string, Map<string, TeamDayGroup>>()
  for (const entry of entries) {
    const key = dayKey(entry.startTime)
    let people = days.get(key)
    if (!people) days.set(key, (people = new Map()))
    const group = people.get(entry.employee_id)
    if (group) group.clockings.push(entry)
    else people.set(entry.employee_id, { employee_id: entry.employee_id, clockings: [entry] })
  }
  return new Map([...days].map(([key, people]) => [key, [...people.values()]]))
}
