import { customOvertimeLabel } from '@/l10n/companyWording'
import { fillIn } from '@/l10n/lookUp'
import { i18n } from '@/l10n/translator'
import type { Decision } from './decisions'

/** To approve a cancellation undoes what was approved before: the buttons alone would say the opposite. */
export function cancellationQuestion(kind: string, decisions: readonly Decision[]): string | undefined {
  if (!decisions.some(({ action }) => action === 'accept_cancellation')) return undefined
  return kind === 'overtime'
    ? fillIn(i18n.t('overtime.accept-overtime-cancellation_custom'), {
        customOvertime: customOvertimeLabel(),
      })
    : i18n.t('remoting.accept-remoting-cancellation')
}
