import type { AnyRequest } from './AnyRequestCtrl'
import type { DialogTexts } from '../confirmations'

/** The questions that a kind words in its own way. */
export type StepQuestion = 'cancel' | 'reject' | 'approve_cancel_request' | 'reject_cancel_request' | 'reopen'

/** The steps of a kind that is cancelled by itself while it is pending, and by its approver's leave afterwards. */
export const cancellableSteps = (screen: AnyRequest, texts: (question: StepQuestion) => DialogTexts) => ({
  async cancel(): Promise<void> {
    const status = screen.request?.status
    if (status === 'pending') await screen.cancelRequest(texts('cancel'))
    if (status === 'done') await screen.saveRequestWithConfirmAndAction(texts('cancel'), 'cancel_approved')
  },
  approve: () => screen.guarded(() => screen.saveRequestWithAction('close')),
  reject: () => screen.rejectRequest(texts('reject')),
  confirmCancellation: () =>
    screen.saveRequestWithConfirmAndAction(texts('approve_cancel_request'), 'accept_cancellation'),
  rejectCancellation: () =>
    screen.saveRequestWithConfirmAndAction(texts('reject_cancel_request'), 'reject_cancellation'),
  reopenRequest: () => screen.saveRequestWithConfirmAndAction(texts('reopen'), 'reopen'),
})
