import dayjs from 'dayjs'
import { calendarDay } from '@/core/dates'
import type { Request } from '@/core/types'

export function dayText(date: Date | undefined): string | undefined {
  const day = calendarDay(date)
  return day && dayjs(day).format('DD/MM/YYYY')
}

/** When a request begins; of holidays also when they end. */
export const periodOf = ({ type, startDate, endDate }: Request): string =>
  [dayText(startDate), type === 'vacation' ? dayText(endDate) : undefined].filter(Boolean).join(' - ')
