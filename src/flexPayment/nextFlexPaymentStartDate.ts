import dayjs from 'dayjs'
import { calendarDay } from '@/core/dates'
import type { FlexPaymentProduct, Request } from '@/core/types'

type Cycles = Pick<FlexPaymentProduct, 'startDate' | 'period' | 'blackout_day' | 'instant_application'>

/**
 * From when a request for the product takes effect: the next first day of a cycle that leaves the days of notice. A
 * cycle that begins on the very day is missed already.
 */
export function nextFlexPaymentStartDate(
  { startDate, period, blackout_day = 0, instant_application }: Cycles,
  request: Pick<Request, 'data'>,
  now = new Date(),
): Date {
  if (!startDate || !period) return now
  const isFirst = (request.data?.disable ?? undefined) === undefined
  if (instant_application && isFirst) return now

  const first = dayjs(calendarDay(startDate))
  const earliest = dayjs(now).add(Math.max(blackout_day, 0), 'day')
  const months = 12 * (earliest.year() - first.year()) + earliest.month() - first.month()
  const intoCycle = months % period
  const isStillToCome = intoCycle === 0 && earliest.date() < first.date()
  const month = isStillToCome ? earliest : earliest.add(period - intoCycle, 'month')
  // A day that the month does not have is one of the next month.
  return month.date(first.date()).toDate()
}
