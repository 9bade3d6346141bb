import { fromUTC } from '@/core/dates'
import { records_of } from '@/quadrant/wallClock'
import { format_key, readDate, startOfDay } from '@/quadrant/time'
import type { QuadrantAggregation, QuadrantEvent, QuadrantSchedule } from '@/quadrant/types'
import {
  convertSchedulesToEvents,
  type Conversion,
  type ScheduleEntry,
  type ScheduleEvent,
} from './ScheduleEvent'

/** One day of a week with all that is planned for it. */
export interface ScheduleSlot {
  /** At noon, where no change of the clocks reaches. */
  date: Date
  events: ScheduleEvent[]
}

/** Without events as long as nobody knows them. */
export type ShownDay = Pick<ScheduleSlot, 'date'> & Partial<ScheduleSlot>

type AccountDay = Pick<QuadrantAggregation, 'schedules' | 'events'>
export type AccountDays = Record<string, Partial<AccountDay> | undefined>

/** The seven days, each with what the time account lists under it. */
export const scheduleWeek = (
  dates: readonly Date[],
  days: AccountDays,
  conversion: Conversion = {},
): ScheduleSlot[] =>
  dates.map((date) => {
    const events = convertSchedulesToEvents(
      entriesOf(days[format_key(date)], date, conversion.isFromBackend),
      conversion,
    )
    // The backend has put its own in order.
    if (!conversion.isFromBackend) events.sort((one, other) => +one.startTime - +other.startTime)
    return { date, events }
  })

/** Clockings, overtime and the like are no plans. */
const shownKinds = new Set(['festive', 'absence', 'vacation', 'sickness'])

function entriesOf(
  { schedules, events }: Partial<AccountDay> = {},
  day: Date,
  isFromBackend = false,
): ScheduleEntry[] {
  const midnight = startOfDay(day)
  return [
    ...records_of(schedules).map((schedule) => ({
      ...schedule,
      date: midnight,
      ...(isFromBackend && byTheClock(schedule)),
    })),
    ...records_of(events)
      .filter((event) => shownKinds.has(event.request_type ?? ''))
      .map((event) => toEntry(event, midnight, isFromBackend)),
  ]
}

/** The account writes the clock on the wall into the UTC fields; a schedule's own hours are real moments. */
function byTheClock({ day }: QuadrantSchedule): Pick<QuadrantSchedule, 'day'> {
  if (!day) return {}
  const { start, end, flex_start, flex_end, breaks } = day
  return {
    day: {
      ...day,
      start: fromUTC(start),
      end: fromUTC(end),
      flex_start: fromUTC(flex_start),
      flex_end: fromUTC(flex_end),
      breaks:
        breaks &&
        records_of(breaks).map((pause) => ({
          ...pause,
          start: fromUTC(pause.start),
          end: fromUTC(pause.end),
        })),
    },
  }
}

/** Leave that lasts several days is listed under each of them. */
function toEntry(event: QuadrantEvent, date: Date, isFromBackend: boolean): ScheduleEntry {
  const [startTime, endTime] = [readDate(event.startTime), readDate(event.endTime)]
  if (!isFromBackend) return { name: event.title, date, allDay: !startTime, startTime, endTime }
  const [start, end] = [readDate(event.startDate), readDate(event.endDate)]
  const hours = start && end ? Math.round((+end - +start) / 3_600_000) : 0
  return {
    name: event.title,
    date,
    allDay: !(hours > 0 && hours < 24),
    startTime: fromUTC(startTime ?? start),
    endTime: fromUTC(endTime ?? end),
  }
}
