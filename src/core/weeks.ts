export interface Week {
  /** Monday's midnight. */
  start: Date
  /** Sunday's last instant. */
  end: Date
}

/** So many calendar days later, at that hour. */
export const dayAfter = (date: Date, days: number, hours = 0) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + days, hours)

/** Weeks begin on Monday in every language. */
export function weekOf(date: Date): Week {
  const start = dayAfter(date, -((date.getDay() + 6) % 7))
  return { start, end: new Date(dayAfter(start, 7).getTime() - 1) }
}

/** The seven days at noon: seven different ones also when the clocks change. */
export const daysOf = ({ start }: Week): Date[] =>
  Array.from({ length: 7 }, (_, day) => dayAfter(start, day, 12))

export const isWithin = (date: Date, { start, end }: Week): boolean => start <= date && date <= end
