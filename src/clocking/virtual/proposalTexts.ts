import { t } from '@/l10n/translator'
import { timeText } from '../dayTexts'
import type { VirtualClocking } from './proposals'

/** Hours as "7h30m", "8h" or "15m"; nothing for none. */
export function formattedHours(hours: number | undefined): string {
  const total = Math.round((hours || 0) * 60)
  if (total <= 0) return ''
  const minutes = total % 60
  return `${total >= 60 ? `${Math.floor(total / 60)}h` : ''}${minutes ? `${minutes}m` : ''}`
}

/** The hours that count or, where none are known, from when to when. */
export function proposalText(
  { effective_time_clocking_hours: hours, startDate, stopDate }: VirtualClocking,
  between: string,
): string {
  if (hours) return `${t('pending-virtual-clockings-modal.effective')}: ${formattedHours(hours)}`
  return `${timeText(startDate)}${between}${timeText(stopDate)}`
}
