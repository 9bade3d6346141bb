import dayjs from 'dayjs'
import type { GpsLocation } from '@/core/types'
import type { ScheduleBreak } from '@/quadrant/types'

/** Lost in the arithmetic of hours, never a real second. */
const dust = 1e-6

/** Whole hours and whole minutes, as "8h 30m"; what is nothing is left out. */
export function decimalToTimeString(hours: number): string {
  const seconds = hours * 60 * 60 + dust
  const wholeHours = Math.floor(seconds / 3600)
  const minutes = Math.floor((seconds - wholeHours * 3600) / 60)
  return `${wholeHours ? `${wholeHours}h` : ''}${minutes ? ` ${minutes}m` : ''}`
}

/** All breaks together, in hours. */
export const scheduleBreaks = (breaks: readonly ScheduleBreak[] | undefined): number =>
  (breaks ?? []).reduce((sum, { duration }) => sum + (duration || 0), 0) / 60

export const timeOf = (time: Date | undefined): string => (time ? dayjs(time).format('HH:mm') : '--:--')

/** Where the hours may be worked: the one place's name, or that there are several. */
export function locationText(
  ids: readonly string[] | undefined,
  places: readonly GpsLocation[] = [],
): string {
  const names = (ids ?? []).flatMap((id) => places.find(({ _id }) => _id === id)?.name ?? [])
  return names.length > 1 ? 'Varias loc.' : (names[0] ?? '')
}
