import dayjs from 'dayjs'
import { LanguageService } from '@/l10n/LanguageService'
import { t } from '@/l10n/translator'
import { diffInDaysBetween } from '@/quadrant/time'

const weeksFromNow: Record<number, string> = {
  [-3]: 'three-weeks-ago',
  [-2]: 'two-weeks-ago',
  [-1]: 'last-week',
  0: 'this-week',
  1: 'next-week',
  2: 'in-two-weeks',
  3: 'in-three-weeks',
}

/** How a week lies from the present one, both given by their Mondays; a distant one by its month. */
export function weekTitle(monday: Date, thisMonday: Date): string {
  const key = weeksFromNow[diffInDaysBetween(thisMonday, monday) / 7]
  if (key) return t(`week-viewer.${key}`)
  const number = Math.ceil(monday.getDate() / 7)
  const nth = `${number}${LanguageService.getNthByLocale(number)}`
  return `${nth} ${t('week-viewer.week-of')} ${dayjs(monday).format('MMM')}`
}
