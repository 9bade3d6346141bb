import dayjs from 'dayjs'
import timezone from 'dayjs/plugin/timezone.js'
import utc from 'dayjs/plugin/utc.js'

dayjs.extend(utc)
dayjs.extend(timezone)

const ZONE = 'Europe/Madrid'

/** Zone arithmetic is slow, and thousands of sample records share their days. */
const midnights = new Map<string, number>()

function midnight(day: string): number {
  let instant = midnights.get(day)
  if (instant === undefined) midnights.set(day, (instant = dayjs.tz(`${day}T00:00`, ZONE).valueOf()))
  return instant
}

const HOUR = 3_600_000

/** The instant at which clocks in Madrid show this day ("2026-03-04") and time ("09:00"). */
export function madrid(day: string, time = '00:00'): string {
  const start = midnight(day)
  // Twice a year the clocks change in between.
  if (midnight(dayAfter(day, 1)) - start !== 24 * HOUR) return dayjs.tz(`${day}T${time}`, ZONE).toISOString()
  const [hours, minutes, seconds = 0] = time.split(':').map(Number)
  return new Date(start + hours * HOUR + minutes * 60_000 + seconds * 1000).toISOString()
}

/** A time of day, carried by a date whose day nobody reads. */
export function timeOfDay(time: string): string {
  return madrid('1970-01-01', time)
}

/** Sweden writes its dates as the calendar days are written here. */
const calendarDay = new Intl.DateTimeFormat('sv-SE', { timeZone: ZONE })

/** The calendar day of an instant in Madrid. */
export const dayOf = (instant: string | Date): string => calendarDay.format(new Date(instant))

const dayAfter = (day: string, days: number) =>
  new Date(Date.parse(`${day}T12:00Z`) + days * 24 * HOUR).toISOString().slice(0, 10)

/** The calendar day so many days from now in Madrid. */
export const dayFrom = (now: Date, days: number): string => dayAfter(dayOf(now), days)

/** The time of day of an instant in Madrid. */
export function timeOf(instant: string | Date): string {
  return dayjs(instant).tz(ZONE).format('HH:mm')
}

export function isWeekend(day: string): boolean {
  const weekday = new Date(`${day}T12:00:00Z`).getUTCDay()
  return weekday === 0 || weekday === 6
}

/** The working day so many working days from now; 0 is today, or the Friday before on a weekend. */
export function workingDay(now: Date, count: number): string {
  let day = dayFrom(now, 0)
  while (isWeekend(day)) day = neighbour(day, -1)
  for (let left = Math.abs(count); left > 0;) {
    day = neighbour(day, Math.sign(count))
    if (!isWeekend(day)) left -= 1
  }
  return day
}

/** Without a zone: a sample goes back over hundreds of days. */
function neighbour(day: string, step: number): string {
  return new Date(Date.parse(`${day}T12:00:00Z`) + step * 86_400_000).toISOString().slice(0, 10)
}

/** Moves every clock that is read by `Date` where it runs; that may be inside a page, so it knows nothing of this file. */
export function shiftClock(milliseconds: number): void {
  const RealDate = Date
  function ShiftedDate(...given: [number]) {
    return given.length ? new RealDate(...given) : new RealDate(ShiftedDate.now())
  }
  ShiftedDate.now = () => RealDate.now() + milliseconds
  // What either of them has made is a date to both.
  ShiftedDate.prototype = RealDate.prototype
  globalThis.Date = Object.setPrototypeOf(ShiftedDate, RealDate) as DateConstructor
}
