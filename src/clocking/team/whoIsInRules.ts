import dayjs from 'dayjs'
import { calendarDay, calendarDayText } from '@/core/dates'
import type { AbsenceSummary, CodeRow, Employee, LastClocking, Team } from '@/core/types'

/** An absence as somebody's record names it; one by hours has times and no other day to end on. */
export interface AbsenceOfDay extends AbsenceSummary {
  request_id?: string
  request_type?: string
  request_subtype?: string
  startDate?: Date | null
  endDate?: Date | null
  startTime?: Date | null
  endTime?: Date | null
}

export interface PresenceToday {
  person: Employee
  /** Unknown of somebody who has never clocked. */
  isIn?: boolean
  lastPlace?: LastClocking['location_match']
  absences: AbsenceOfDay[]
}

const stillAtWork = new Set(['overtime', 'remoting'])

const isByHours = ({ startDate, endDate, startTime, endTime }: AbsenceOfDay): boolean =>
  Boolean(
    startTime && endTime && (!endDate || dayjs(calendarDay(endDate)).isSame(calendarDay(startDate), 'day')),
  )

/** Nobody can tell when it is; whoever made it has to mend it. */
export const isBrokenAbsence = (absence: AbsenceOfDay): boolean =>
  !stillAtWork.has(absence.request_type ?? '') && !absence.startDate

function isOn(absence: AbsenceOfDay, today: Date): boolean {
  const first = calendarDay(absence.startDate)
  const last = isByHours(absence) ? first : calendarDay(absence.endDate)
  return Boolean(first && last && !dayjs(today).isBefore(first, 'day') && !dayjs(today).isAfter(last, 'day'))
}

/** Whether somebody is at work right now, as his last clocking and today's absences tell. */
export function presenceToday(person: Employee, today = new Date()): PresenceToday {
  const { last_clock_in: start, last_clock_out: stop } = person.clocking ?? {}
  const hasLeft = Boolean(stop?.date && start?.date && dayjs(stop.date).isAfter(start.date))
  const absences = (person.absences ?? []) as AbsenceOfDay[]
  return {
    person,
    ...(start && { isIn: !hasLeft, lastPlace: (hasLeft ? stop : start)?.location_match }),
    absences: absences.filter((one) => !stillAtWork.has(one.request_type ?? '') && isOn(one, today)),
  }
}

/** With whom the user shares the teams whose members may see each other: their members and leaders, and himself. */
export function involvedPeople(employeeId: string | undefined, teams: readonly Team[] = []): Set<string> {
  const shared = teams
    .filter(({ show_who_is_in_for_involved }) => show_who_is_in_for_involved)
    .map((team) => [...(team.last_involved_employees_id ?? []), ...(team.last_related_employees_id ?? [])])
  return new Set(shared.filter((ids) => employeeId && ids.includes(employeeId)).flat())
}

/** Some companies keep the types of absence in another form. */
type AbsenceType = Partial<CodeRow> & { type?: string; label?: string }

export function nameOfAbsenceType(
  code: string | undefined,
  types: readonly AbsenceType[] = [],
): string | undefined {
  const found = types.find((one) => (one.type ?? one.code) === code)
  return found?.label ?? found?.name
}

/** The days or, of an absence by hours, the times. */
export function absencePeriod(absence: AbsenceOfDay, today = new Date()): string {
  const { request_type, startDate, endDate, startTime, endTime } = absence
  if (!['sickness', 'vacation', 'absence'].includes(request_type ?? '')) return calendarDayText(today)
  if (request_type === 'absence' && isByHours(absence)) {
    return `${dayjs(startTime).format('HH:mm')}-${dayjs(endTime).format('HH:mm')}`
  }
  return `${calendarDayText(startDate)}-${calendarDayText(endDate)}`
}
