/** The hours and minutes of one date on the day of another. */
export function timeOnDay(time: Date, day: Date): Date {
  const moved = new Date(day)
  moved.setHours(time.getHours(), time.getMinutes(), 0, 0)
  return moved
}

/** The same, but never before the time of day of `earliest`, whatever day that one has. */
export function timeOnDayFrom(time: Date, day: Date, earliest?: Date | null): Date {
  const moved = timeOnDay(time, day)
  const first = earliest ? timeOnDay(earliest, day) : moved
  return first > moved ? first : moved
}

type Time = Date | null | undefined

export interface TimeDays {
  /** The day that the time follows. */
  startDate?: Date | null
  /** The day for a time that has none of its own yet. */
  auxiliarDate?: Date | null
  /** An empty time stays empty; else it becomes midnight. */
  allowNull?: boolean
}

/** What a time field makes of the value it is given when it is set up. */
export function timeAtStart(time: Time, { startDate, auxiliarDate, allowNull }: TimeDays): Time {
  const day = startDate ?? auxiliarDate
  if (time) return day ? timeOnDay(time, day) : time
  if (allowNull) return time
  const midnight = new Date(startDate ?? Date.now())
  midnight.setHours(0, 0, 0, 0)
  return midnight
}

/** The app has no record that old: a time field without a date gave it that year. */
export const isWithoutDay = (time: Date) => time.getFullYear() < 2016
