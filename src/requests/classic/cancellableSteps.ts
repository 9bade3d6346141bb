import type { AnyRequest } from './AnyRequestCtrl'
import type { DialogTexts } from '../confirmations'

/** The questions that a kind words in its own way. */
export type StepQuestion = 'cancel' | 'reject' | 'approve_cancel_request' | 'reject_cancel_request' | 'reopen'

/** The steps of a kind that is cancelled by itself while it is pending, and by its approver's leave afterwards. */
export const cancellableSteps = (any: AnyRequest, texts: (question: StepQuestion) => DialogTexts) => ({
  async cancel(): Promise<void> {
    const status = any.request?.status
    if (status === 'pending') await any.cancelRequest(texts('cancel'))
    if (status === 'done') await any.saveRequestWithConfirmAndAction(texts('cancel'), 'cancel_approved')
  },
  approve: () => any.guarded(() => any.saveRequestWithAction('close')),
  reject: () => any.rejectRequest(texts('reject')),
  confirmCancellation: () =>
    any.saveRequestWithConfirmAndAction(texts('approve_cancel_request'), 'accept_cancellation'),
  rejectCancellation: () =>
    any.saveRequestWithConfirmAndAction(texts('reject_cancel_request'), 'reject_cancellation'),
  reopenRequest: () => any.saveRequestWithConfirmAndAction(texts('reopen'), 'reopen'),
})
