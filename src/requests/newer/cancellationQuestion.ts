import type { Request } from '@/core/types'
import { customOvertimeLabel } from '@/l10n/companyWording'
import { fillIn } from '@/l10n/lookUp'
import { i18n } from '@/l10n/translator'
import type { Decision } from './decisions'

/** To approve a cancellation undoes what was approved before: the buttons alone would say the opposite. */
export function cancellationQuestion(
  { type, companies_id }: Request,
  decisions: readonly Decision[],
): string | undefined {
  if (!decisions.some(({ action }) => action === 'accept_cancellation')) return undefined
  return type === 'overtime'
    ? fillIn(i18n.t('overtime.accept-overtime-cancellation_custom'), {
        customOvertime: customOvertimeLabel(undefined, companies_id),
      })
    : i18n.t('remoting.accept-remoting-cancellation')
}
