import dayjs from 'dayjs'
import type { ClockingRequest, ClockingWeekEvent } from './ClockingRequest'

const toMinute = (date: Date) => dayjs(date).startOf('minute').valueOf()

/**
 * Whether the clocking keeps clear of the listed ones, to the minute; they may touch. What was canceled takes no
 * room, or the right clocking could never be typed in its place.
 */
export function isClockingSlotFree(
  { _id, data }: Pick<ClockingRequest, '_id' | 'data'>,
  events: readonly ClockingWeekEvent[] = [],
): boolean {
  if (!data.startDate) return true
  const start = toMinute(data.startDate)
  const stop = toMinute(data.stopDate ?? new Date())
  return !events.some((event) => {
    if (event.type === 'time_report' || event.status === 'canceled') return false
    if (_id && event.request_id === _id) return false
    const from = toMinute(event.startTime)
    const to = toMinute(event.endTime)
    return (start < to && from < stop) || (start === from && stop === to)
  })
}
