/*
 * Moves a date by whole years or weeks and gives the bounds and the title of the period around it,
 * all in local time.
 */
import dayjs, { type Dayjs } from 'dayjs'

export type PeriodMode = 'year' | 'week'

export const step = (mode: PeriodMode, date: Date, by: number): Date => dayjs(date).add(by, mode).toDate()

/** Weeks begin on Monday whatever the language says. */
function startOf(mode: PeriodMode, date: Date): Dayjs {
  const day = dayjs(date).startOf('day')
  // Sunday is day 0 and goes back (0 + 6) % 7 = 6 days; Monday goes back none.
  return mode === 'year' ? day.startOf('year') : day.subtract((day.day() + 6) % 7, 'day')
}

export function rangeOf(mode: PeriodMode, date: Date): { start: Date; end: Date } {
  const start = startOf(mode, date)
  // Adding a calendar unit, not a number of hours, keeps the end right when the clocks change.
  return { start: start.toDate(), end: start.add(1, mode).subtract(1, 'millisecond').toDate() }
}

export function periodTitle(mode: PeriodMode, date: Date): string {
  if (mode === 'year') return String(date.getFullYear())
  const { start, end } = rangeOf(mode, date)
  return [start, end].map((day) => dayjs(day).format('D MMM')).join(' - ')
}
