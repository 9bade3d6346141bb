import { computed, ref } from 'vue'

export interface Week {
  /** Monday's midnight. */
  start: Date
  /** Sunday's last instant. */
  end: Date
}

const dayAfter = (date: Date, days: number, hours = 0) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + days, hours)

/** Weeks begin on Monday in every language. */
export function weekOf(date: Date): Week {
  const start = dayAfter(date, -((date.getDay() + 6) % 7))
  return { start, end: new Date(dayAfter(start, 7).getTime() - 1) }
}

/** The seven days at noon: seven different ones also when the clocks change. */
export const daysOf = ({ start }: Week): Date[] =>
  Array.from({ length: 7 }, (_, day) => dayAfter(start, day, 12))

const weekdayOf = (date: Date) => (date.getDay() + 6) % 7

/** The week that a calendar shows, and the day chosen in it. */
export function WeekPosition() {
  const week = ref(weekOf(new Date()))
  const weekday = ref(weekdayOf(new Date()))

  return {
    week,
    weekday,
    selectedDay: computed(() => daysOf(week.value)[weekday.value]),
    /** The weekday stays the same. */
    move(direction: 1 | -1): void {
      week.value = weekOf(dayAfter(week.value.start, 7 * direction))
    },
    /** The week of that date, with the weekday of today. */
    show(date: Date): void {
      week.value = weekOf(date)
      weekday.value = weekdayOf(new Date())
    },
  }
}
export type WeekPosition = ReturnType<typeof WeekPosition>
