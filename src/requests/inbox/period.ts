import dayjs from 'dayjs'
import { calendarDay } from '@/core/dates'
import type { Request } from '@/core/types'
import { i18n } from '@/l10n/translator'

export function dayText(date: Date | undefined): string | undefined {
  const day = calendarDay(date)
  return day && dayjs(day).format('DD/MM/YYYY')
}

/** The same days in words. */
export const spelledPeriod = ({ startDate, endDate }: Request): string =>
  `${i18n.t('common.from')} ${dayText(startDate)} - ${i18n.t('common.to')} ${dayText(endDate)}`

/** When a request begins; of holidays also when they end. */
export const periodOf = ({ type, startDate, endDate }: Request): string =>
  [dayText(startDate), type === 'vacation' ? dayText(endDate) : undefined].filter(Boolean).join(' - ')
