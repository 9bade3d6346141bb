import { computed, reactive, ref, shallowRef } from 'vue'
import { nextTurn } from '@/core/slices'
import type { CalendarEvent } from './CalendarEvent'
import { loadMonthEvents } from './loadMonthEvents'
import { dayOf, eventsByDay, isSameMonth } from './monthDays'

/** A calendar that shows the month of its selected day; it can be closed and shown again as it was. */
export function MonthCalendar(openingDay: Date) {
  const selectedDate = ref(dayOf(openingDay))
  const showMonthPicker = ref(false)
  /** Nothing until the events of the month have arrived. */
  const eventSource = shallowRef<CalendarEvent[]>()
  const hasFailed = ref(false)
  const days = computed(() => eventsByDay(eventSource.value ?? [], selectedDate.value))

  let lastQuery = 0
  /** Asks for the month that shows; the answer for a month that was left meanwhile is not wanted any more. */
  async function loadMonth(): Promise<void> {
    const query = ++lastQuery
    hasFailed.value = false
    // The month is drawn first: to name everybody in the question takes its time, too.
    await nextTurn()
    if (query !== lastQuery) return
    try {
      const events = await loadMonthEvents(selectedDate.value)
      if (query === lastQuery) eventSource.value = events
    } catch {
      if (query === lastQuery) hasFailed.value = true
    }
  }

  function select(day: Date): void {
    const isShown = isSameMonth(day, selectedDate.value)
    selectedDate.value = day
    if (isShown) return
    eventSource.value = undefined
    void loadMonth()
  }

  const year = computed(() => selectedDate.value.getFullYear())
  const month = computed(() => selectedDate.value.getMonth())

  return reactive({
    selectedDate,
    calendarYear: year,
    calendarMonth: month,
    /** They stay the same wherever the user goes. */
    calendarYearsArray: [-2, -1, 0, 1, 2].map((distance) => openingDay.getFullYear() + distance),
    showMonthPicker,
    eventSource,
    hasFailed,
    eventsOf: (day: Date) => (isSameMonth(day, selectedDate.value) && days.value.get(day.getDate())) || [],
    loadMonth,
    select,
    turn: (direction: 1 | -1) => select(dayOf(selectedDate.value, direction, 1)),
    selectYear: (chosen: number) => select(new Date(chosen, month.value, 1)),
    selectMonth: (chosen: number) => select(new Date(year.value, chosen, 1)),
    toggleShowMonthPicker: () => void (showMonthPicker.value = !showMonthPicker.value),
  })
}
export type MonthCalendar = ReturnType<typeof MonthCalendar>
