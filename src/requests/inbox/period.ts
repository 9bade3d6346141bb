import dayjs from 'dayjs'
import { calendarDay } from '@/core/dates'
import type { Request } from '@/core/types'
import { i18n } from '@/l10n/translator'

/** A clocking begins at a moment, all other requests on a day. */
function dayText(date: Date | undefined, type: Request['type']): string | undefined {
  const day = type === 'clocking' ? date : calendarDay(date)
  return day && dayjs(day).format('DD/MM/YYYY')
}

export const firstDay = ({ type, startDate }: Request) => dayText(startDate, type)
const lastDay = ({ type, endDate }: Request) => dayText(endDate, type)

/** The same days in words. */
export const spelledPeriod = (request: Request): string =>
  `${i18n.t('common.from')} ${firstDay(request)} - ${i18n.t('common.to')} ${lastDay(request)}`

/** When a request begins; of holidays also when they end. */
export const periodOf = (request: Request): string =>
  [firstDay(request), request.type === 'vacation' ? lastDay(request) : undefined].filter(Boolean).join(' - ')
