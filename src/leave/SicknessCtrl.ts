import { t } from '@/l10n/translator'
import { showAlert } from '@/platform/dialogs'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { dialogTexts } from '@/requests/confirmations'

const texts = (question: string) => dialogTexts(`sickness_detail.${question}_warning_message`)

/** The decisions about a sick leave. It stays pending while it lasts; its end closes it, with all its reports. */
export function SicknessCtrl(screen: AnyRequest) {
  async function approveAndFinish(): Promise<void> {
    if (screen.data.startDate && screen.data.endDate) return screen.approveAndCloseRequest(texts('approve'))
    await showAlert(t('sickness_detail.validations.required_dates'), t('sickness_detail.validations.error'))
  }

  return {
    approveAndFinish,
    cancelSickness: () => screen.cancelRequest(texts('cancel')),
    rejectSickness: () => screen.rejectRequest(texts('reject')),
    reopenRequest: () => screen.saveRequestWithConfirmAndAction(texts('reopen'), 'reopen'),
  }
}
