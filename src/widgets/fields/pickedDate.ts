import { computed, type Ref } from 'vue'
import { toUTC } from '@/core/dates'

/** What the phone's date picker gives ("2024-03-31") as that day's local midnight; an emptied field gives null. */
export function pickedDay(text: string): Date | null {
  if (!text) return null
  const [year, month, day] = text.split('-').map(Number)
  const date = new Date(0)
  date.setFullYear(year, month - 1, day)
  date.setHours(0, 0, 0, 0)
  return date
}

/** What the time picker gives ("08:30") on the given day; nothing for a text that is no time of that form. */
export function pickedTime(text: string, day = new Date(0)): Date | null | undefined {
  if (!text) return null
  const parts = text.split(':').map(Number)
  if (parts.length !== 2) return undefined
  const time = new Date(day)
  time.setHours(parts[0], parts[1])
  return time
}

/**
 * The picked day as the newer forms store it: midnight in Greenwich. Nothing while its year is still being typed, when
 * the field already gives "0020-03-31".
 */
export const storedDay = (picked: Date): Date | undefined =>
  picked.getFullYear() < 1000 ? undefined : toUTC(picked)

/** A day of a record for a date field, as its local midnight: it waits until the year has been typed. */
export const dayField = (day: Ref<Date | string | null | undefined>) =>
  computed({
    get: () => (day.value ? new Date(day.value) : null),
    set(picked) {
      if (!picked || picked.getFullYear() >= 1000) day.value = picked ?? undefined
    },
  })
