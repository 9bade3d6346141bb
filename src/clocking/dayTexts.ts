import dayjs from 'dayjs'
import { t } from '@/l10n/translator'

export const dayText = (date: Date): string => dayjs(date).format('dddd DD MMM')
export const timeText = (date: Date): string => dayjs(date).format('HH:mm')

/** The time of day from start to end; room is kept for the end that is still to come. */
export const periodText = (start: Date, end: Date | undefined, openEnd: string): string =>
  `${timeText(start)} - ${end ? timeText(end) : openEnd}`

interface PartOfClocking {
  startTime: Date
  presence_start?: Date
  presence_end?: Date
}

/** On which other days a clocking begins and ends, for the part of it that is listed on one day. */
export function otherDays({ startTime, presence_start: start, presence_end: end }: PartOfClocking) {
  if (!start) return {}
  if (end) return dayjs(start).isBefore(end, 'day') ? { starts: dayText(start), ends: dayText(end) } : {}
  return dayjs(start).isBefore(startTime, 'day') ? { starts: dayText(start) } : {}
}

/** The same in one line. */
export function otherDaysText(clocking: PartOfClocking): string {
  const { starts, ends } = otherDays(clocking)
  if (!starts) return ''
  return ends ? `${starts} - ${ends}` : `${t('week-navigator.start-on')} ${starts}`
}

interface Places {
  location_match_in?: { name?: string }
  location_match_out?: { name?: string }
}

/** Where somebody clocked in and, if it was elsewhere, out. */
export function placesText({
  location_match_in: start,
  location_match_out: stop,
}: Places): string | undefined {
  if (!start?.name) return undefined
  return stop?.name && stop.name !== start.name ? `${start.name} - ${stop.name}` : start.name
}

/** Hours as "7h 30m", to the nearest minute. */
export function formattedHours(hours: number | undefined): string {
  const minutes = Math.round(Math.abs(hours || 0) * 60)
  const sign = minutes && hours! < 0 ? '-' : ''
  return `${sign}${Math.floor(minutes / 60)}h ${minutes % 60}m`
}
