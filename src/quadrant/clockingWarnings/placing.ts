import { addDays, merge, readDate } from '../time'

const time_of_day = (time: Date) =>
  ((time.getHours() * 60 + time.getMinutes()) * 60 + time.getSeconds()) * 1000 + time.getMilliseconds()

/** Whether a time, read as a time of day, comes before another one, so that it belongs to the next day. */
export const is_next_day = (time: Date | undefined, reference: Date | undefined): boolean =>
  time instanceof Date && reference instanceof Date && time_of_day(time) < time_of_day(reference)

/** A time of day on a date, or on the next day when it comes before the reference. */
export function place(date: Date, time: Date | undefined, reference?: Date): Date | undefined {
  const moment = readDate(time)
  return moment && merge(is_next_day(moment, reference) ? addDays(date, 1) : date, moment)
}

export const add_minutes = (date: Date, minutes: number): Date => new Date(date.getTime() + minutes * 60_000)
