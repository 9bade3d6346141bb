/*
 * Turns the session's absences and a calendar's holidays into records of one shape for a month
 * view. Absences, with the request being edited among them, go through `toRecord`, holidays
 * through `toHoliday`, and the combined function sorts both lists together. Besides its arguments
 * the code reads `rootScope`, for the current employee, the public calendars and the company, so
 * these must be loaded before.
 */
import { typeRanks } from '@/core/codeTables'
import { calendarDay, clone } from '@/core/dates'
import { isItMe } from '@/core/people'
import { rootScope } from '@/core/rootScope'
import type { Request } from '@/core/types'
import { resolve_calendar } from '@/quadrant/calendars'
import { endOfDay, format_key, merge } from '@/quadrant/time'
import type { BankingHoliday, Calendar } from '@/quadrant/types'
import { getTitleFromEvent, type TitledEvent } from './eventTitle'

/** What the session keeps of somebody's absence. */
export interface AbsenceEntry extends TitledEvent {
  request_id?: string
  request_subtype?: string
  startDate?: Date
  endDate?: Date
  startTime?: Date
  endTime?: Date
  related_employees_id?: unknown
  involved_employees_id?: unknown
  escalated_employees_id?: unknown
}

/**
 * `ownEvent`, `othersEvent` and `pending` are left out rather than set to false. A holiday's
 * `allDay` is copied as it is stored, so there it can be false.
 */
export interface MonthRecord {
  title?: string
  type?: string
  startTime?: Date
  endTime?: Date
  allDay?: boolean
  ownEvent?: true
  othersEvent?: true
  pending?: true
  bankingHoliday?: true
}

/** Fills a month from the records of the session, without asking the backend. */
export const CalendarEventsConverter = {
  getTitleFromEvent,
  absencesToMonthCalendar,
  bankHolidaysToMonthCalendar,
  absencesAndBankHolidaysToMonthCalendar,
  absencesAndBankHolidaysFromAllWorkplacesToMonthCalendar: absencesAndBankHolidaysToMonthCalendar,
}

/** The request that is being edited takes the place of its stored entry; a new one comes last. */
function absencesToMonthCalendar(
  entries: AbsenceEntry | readonly AbsenceEntry[] | undefined,
  edited?: Request,
): MonthRecord[] {
  const stored = entries ? [entries].flat() : []
  if (!edited) return stored.map(toRecord)
  const own = entryOf(edited)
  // An edited request that has an id is appended only when nothing is stored; otherwise it shows
  // up just where an entry carries the same `request_id`.
  const isNew = !own.request_id || !stored.length
  const others = stored.map((entry) => (own.request_id && entry.request_id === own.request_id ? own : entry))
  return (isNew ? [...others, own] : others).map(toRecord)
}

/**
 * Brings a request into the shape of a stored entry. Of several employees the first counts, and
 * without any it belongs to the current one; without a status it is pending.
 */
function entryOf(request: Request): AbsenceEntry {
  const { _id, type, status, data = {} } = request
  const { startDate, endDate, startTime, endTime, absence_type } = data as AbsenceEntry
  return {
    request_type: type,
    request_id: _id,
    request_subtype: type === 'absence' ? absence_type : undefined,
    startDate,
    endDate,
    startTime,
    endTime,
    employee_id: [request.employees_id].flat()[0] ?? rootScope.employee?._id,
    related_employees_id: request.related_employees_id,
    involved_employees_id: request.involved_employees_id,
    escalated_employees_id: request.escalated_employees_id,
    status: status ?? 'pending',
  }
}

/**
 * Hours count only when both times are given, and they lend just their time of day: a `startDate`
 * of 5 March with times of 1 March, 09:00 and 11:00, gives 5 March from 09:00 to 11:00. With only
 * one of the two times the record spans whole days but isn't marked `allDay`.
 */
function toRecord(entry: AbsenceEntry): MonthRecord {
  const { startTime, endTime, status, request_type } = entry
  const first = calendarDay(entry.startDate)
  const last = calendarDay(entry.endDate)
  const hasHours = Boolean(startTime && endTime)
  // An absence whose end nobody knows yet lasts until today.
  const lastDay = last ?? (hasHours ? first : new Date())
  return {
    title: getTitleFromEvent(entry),
    type: request_type,
    startTime: first && hasHours ? atMinute(first, startTime!) : first,
    endTime: lastDay && (hasHours ? atMinute(lastDay, endTime!) : lastSecond(lastDay)),
    ...(!startTime && !endTime && { allDay: true }),
    ...(isItMe(entry.employee_id) ? { ownEvent: true } : { othersEvent: true }),
    ...(status === 'pending' && { pending: true }),
  }
}

function atMinute(day: Date, time: Date): Date {
  const moment = merge(day, time)
  moment.setSeconds(0, 0)
  return moment
}

/**
 * Gives 23:59:59 with no milliseconds.
 */
function lastSecond(day: Date): Date {
  const end = endOfDay(day)
  end.setMilliseconds(0)
  return end
}

/** The calendar's own holidays, and those that it inherits for other days. */
function bankHolidaysToMonthCalendar(calendar: Calendar | undefined): MonthRecord[] {
  if (!calendar) return []
  const own = holidaysOf(calendar)
  if (!calendar.parent) return own
  // The session's own calendars stay as they are stored.
  const all = clone({ calendar, calendars: rootScope.public_calendars ?? [], company: rootScope.company })
  // On a day that has a holiday of its own, the inherited one is dropped, so that the day isn't
  // listed twice.
  const days = new Set(own.map(dayOf))
  const inherited = holidaysOf(resolve_calendar(all.calendar, all.calendars, all.company))
  return [...own, ...inherited.filter((holiday) => !days.has(dayOf(holiday)))]
}

const dayOf = ({ startTime }: MonthRecord) => startTime && format_key(startTime)

const holidaysOf = ({ years = [] }: Calendar): MonthRecord[] =>
  years.flatMap(({ bankingHolidays }) => bankingHolidays ?? []).map(toHoliday)

/**
 * The start is cut to its calendar day, while a given end keeps its time. Without an end the
 * holiday lasts until 23:59:59 of its first day.
 */
function toHoliday({ start, end, allDay, title }: BankingHoliday): MonthRecord {
  const day = calendarDay(start)
  return {
    title,
    startTime: day,
    endTime: end ? new Date(end) : day && lastSecond(day),
    allDay,
    bankingHoliday: true,
  }
}

/**
 * Holidays carry no `type` and so take the rank of `bankholiday`; a kind without a rank goes last
 * among those that begin together.
 */
const rankOf = ({ type = 'bankholiday' }: MonthRecord) => typeRanks[type] ?? Infinity
const startOf = ({ startTime }: MonthRecord) => startTime?.getTime() ?? Infinity
/** Two that have no place in an order are equal. */
const compare = (one: number, other: number) => (one === other ? 0 : one - other)

/** By their start; of those that begin together, by their kind. */
function absencesAndBankHolidaysToMonthCalendar(
  entries: AbsenceEntry | readonly AbsenceEntry[] | undefined,
  calendar?: Calendar,
  edited?: Request,
): MonthRecord[] {
  // The rank decides only when the starts are equal. With a vacation, a holiday and a sickness on
  // 9 March and an absence on 5 March, the absence comes first, then the other three in that
  // order.
  return [...absencesToMonthCalendar(entries, edited), ...bankHolidaysToMonthCalendar(calendar)].sort(
    (one, other) => compare(startOf(one), startOf(other)) || compare(rankOf(one), rankOf(other)),
  )
}
