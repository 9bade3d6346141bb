import type { CalendarEvent } from './CalendarEvent'

/** Some month's day at its local midnight; a day beyond the month's end is one of the next month. */
export const dayOf = (date: Date, monthsOn = 0, day = date.getDate()) =>
  new Date(date.getFullYear(), date.getMonth() + monthsOn, day)

export const isSameMonth = (one: Date, other: Date) =>
  one.getFullYear() === other.getFullYear() && one.getMonth() === other.getMonth()

const weeks = 6

/** The six weeks, from Monday on, in which every month has room. */
export function monthGrid(date: Date): Date[] {
  const first = dayOf(date, 0, 1)
  const daysBefore = (first.getDay() + 6) % 7
  return Array.from({ length: weeks * 7 }, (_, index) => dayOf(first, 0, 1 + index - daysBefore))
}

/** Counts calendar days, whatever the clocks do between them. */
const dayNumber = (date: Date) => Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / 86_400_000

/** The last day on which something happens: an end at midnight belongs to the day before. */
function lastDay({ startTime, endTime, allDay, halfDay }: CalendarEvent): number {
  const last = allDay || halfDay ? dayNumber(endTime) - 1 : dayNumber(new Date(+endTime - 1))
  return Math.max(last, dayNumber(startTime))
}

/** What happens on each day of a month, by the number of the day. */
export function eventsByDay(events: readonly CalendarEvent[], month: Date): Map<number, CalendarEvent[]> {
  const before = dayNumber(dayOf(month, 0, 1)) - 1
  const length = dayOf(month, 1, 0).getDate()
  const days = new Map<number, CalendarEvent[]>()
  for (const event of events) {
    const first = Math.max(dayNumber(event.startTime) - before, 1)
    const last = Math.min(lastDay(event) - before, length)
    for (let day = first; day <= last; day++) {
      const known = days.get(day)
      if (known) known.push(event)
      else days.set(day, [event])
    }
  }
  return days
}

/** A day is marked when others are away, and more strongly when the user is, too. */
export function markerOf(events: readonly CalendarEvent[] = []): string | undefined {
  if (!events.some(({ othersEvent }) => othersEvent)) return undefined
  const isOwnToo = events.some(({ ownEvent }) => ownEvent)
  return isOwnToo ? 'calendar-event-indicator-filled' : 'calendar-event-indicator'
}
