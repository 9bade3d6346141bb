import { computed, ref } from 'vue'
import { dayAfter, daysOf, weekOf } from '@/core/weeks'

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
