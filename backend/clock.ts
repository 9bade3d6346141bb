import dayjs from 'dayjs'
import timezone from 'dayjs/plugin/timezone.js'
import utc from 'dayjs/plugin/utc.js'

dayjs.extend(utc)
dayjs.extend(timezone)

const ZONE = 'Europe/Madrid'

/** Zone arithmetic is slow, and thousands of sample records share their dates. */
const known = new Map<string, string>()

/** The instant at which clocks in Madrid show this day ("2026-03-04") and time ("09:00"). */
export function madrid(day: string, time = '00:00'): string {
  const local = `${day}T${time}`
  let instant = known.get(local)
  if (!instant) known.set(local, (instant = dayjs.tz(local, ZONE).toISOString()))
  return instant
}

/** A time of day, carried by a date whose day nobody reads. */
export function timeOfDay(time: string): string {
  return madrid('1970-01-01', time)
}

/** The calendar day so many days from now in Madrid. */
export function dayFrom(now: Date, days: number): string {
  return dayjs(now).tz(ZONE).add(days, 'day').format('YYYY-MM-DD')
}

/** The calendar day of an instant in Madrid. */
export function dayOf(instant: string | Date): string {
  return dayjs(instant).tz(ZONE).format('YYYY-MM-DD')
}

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
