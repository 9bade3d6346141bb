import { fromUTC } from '@/core/dates'
import { isItMe } from '@/core/people'
import { inSlices } from '@/core/slices'
import type { QuadrantEvent } from '@/quadrant/types'
import { getTitleFromEvent } from './eventTitle'

/** One entry of a month calendar. */
export interface CalendarEvent {
  _id?: string
  id?: string
  time: ''
  title: string
  /** Only vacations are taken by halves; such an event is not `allDay`. */
  halfDay: boolean
  allDay?: boolean
  employees_id?: string
  subtype?: string
  type?: string
  status?: string
  startTime: Date
  /** Of events that take whole or half days it is on the day after the last one. */
  endTime: Date
  ownEvent: boolean
  othersEvent: boolean
  pending: boolean
  bankingHoliday?: boolean
}

const holidayKinds = new Set(['free', 'festive', 'bankingHolidays'])
const hour = 3_600_000

/**
 * The events of a month as the backend's time account names them; holidays come last. Done in pieces: those of a large
 * company arrive while a finger still moves the month.
 */
export async function formatQuadrantEvents(events: Record<string, QuadrantEvent>): Promise<CalendarEvent[]> {
  const known: CalendarEvent[] = []
  await inSlices(Object.entries(events), ([key, event]) => {
    const made = toCalendarEvent(key, event)
    if (made) known.push(made)
  })
  return [
    ...known.filter(({ bankingHoliday }) => !bankingHoliday),
    ...known.filter(({ bankingHoliday }) => bankingHoliday),
  ]
}

function toCalendarEvent(key: string, event: QuadrantEvent | null): CalendarEvent | undefined {
  const start = dateOf(event?.start)
  // Without a start it belongs to no day.
  if (!event || !start) return undefined
  const end = dateOf(event.end)
  const isHoliday = holidayKinds.has(event.request_type ?? '')
  const halfDay = event.request_type === 'vacation' && Boolean(event.fraction)
  const allDay = halfDay ? undefined : takesWholeDays(start, end)
  const ownEvent = isItMe(event.employees_id)
  const _id = event._id ?? key
  return {
    _id,
    id: _id,
    time: '',
    title: isHoliday ? (event.title ?? '') : getTitleFromEvent({ ...event, employee_id: event.employees_id }),
    halfDay,
    allDay: isHoliday || allDay,
    employees_id: event.employees_id,
    subtype: event.request_subtype,
    type: event.request_type,
    status: event.status,
    startTime: fromUTC(start),
    endTime: fromUTC(end && !allDay && !halfDay ? end : dayAfter(end ?? start)),
    ownEvent,
    othersEvent: !ownEvent,
    pending: event.status === 'pending',
    ...(isHoliday && { bankingHoliday: true }),
  }
}

const takesWholeDays = (start: Date, end: Date | undefined): boolean =>
  Boolean(end && (+end === +start || Math.round((+end - +start) / hour) >= 24))

/** In UTC, where the account's clock never changes. */
const dayAfter = (date: Date) => new Date(+date + 24 * hour)

function dateOf(value: unknown): Date | undefined {
  const date = value ? new Date(value as string) : undefined
  return date && !Number.isNaN(+date) ? date : undefined
}
