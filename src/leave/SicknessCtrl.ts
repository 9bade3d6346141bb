import { t } from '@/l10n/translator'
import { showAlert } from '@/platform/dialogs'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { dialogTexts } from '@/requests/confirmations'

const texts = (question: string) => dialogTexts(`sickness_detail.${question}_warning_message`)

/** The decisions about a sick leave. It stays pending while it lasts; its end closes it, with all its reports. */
export function SicknessCtrl(any: AnyRequest) {
  async function approveAndFinish(): Promise<void> {
    if (any.data.startDate && any.data.endDate) return any.approveAndCloseRequest(texts('approve'))
    await showAlert(t('sickness_detail.validations.required_dates'), t('sickness_detail.validations.error'))
  }

  return {
    approveAndFinish,
    cancelSickness: () => any.cancelRequest(texts('cancel')),
    rejectSickness: () => any.rejectRequest(texts('reject')),
    reopenRequest: () => any.saveRequestWithConfirmAndAction(texts('reopen'), 'reopen'),
  }
}
