import { ref } from 'vue'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { scopeEvents } from '@/core/rootScope'
import { t } from '@/l10n/translator'
import { showConfirm, type DialogButton } from '@/platform/dialogs'
import { showErrorMessage, showSuccessToast } from '@/widgets/toasts'
import { clockingRecords } from './clockingRecords'
import type { ClockingRequest } from './ClockingRequest'
import { autoApproveEnabled } from './clockingRules'

export type ClockingAction = 'save' | 'close_employee' | 'reopen' | 'cancel' | 'reject' | 'close'

export interface ActionDialog {
  type: string
  title: string
  body: string
  ok_button: DialogButton
  cancel_button: string
}

/** The clocking that the detail shows, read again and saved with a step of its workflow. */
export function DetailRequest() {
  const detailRequest = ref<ClockingRequest>()
  const isSaving = ref(false)

  async function refreshDetailRequest(): Promise<void> {
    const id = detailRequest.value?._id
    if (!id) return
    showLoading()
    try {
      const fresh = await clockingRecords.detail(id)
      if (detailRequest.value?._id === id) detailRequest.value = fresh
    } catch {
      console.log('The clocking could not be read again')
    } finally {
      hideLoading()
      scopeEvents.emit('scroll.refreshComplete')
    }
  }

  /** Whether it has been stored; the user is told either way, unless there was nothing to store. */
  async function saveRequest(clocking: ClockingRequest, action: ClockingAction = 'save'): Promise<boolean> {
    isSaving.value = true
    showLoading()
    try {
      detailRequest.value = await clockingRecords.upsert(clocking, { action })
      showSuccessToast()
      return true
    } catch (failure) {
      if (failure !== null) showErrorMessage(t('toasts.save_fail'))
      return false
    } finally {
      isSaving.value = false
      hideLoading()
    }
  }

  /** Asks first, except for a change of one's own that needs nobody's approval. */
  async function saveRequestWithConfirmAndAction(
    clocking: ClockingRequest,
    { type, title, body, ok_button, cancel_button }: ActionDialog,
    action: ClockingAction,
  ): Promise<boolean> {
    const asks = type !== 'modifyClocking' || !autoApproveEnabled()
    const question = { title, message: body, buttons: [ok_button, cancel_button] }
    if (asks && (await showConfirm(question)) !== 1) return false
    return saveRequest(clocking, action)
  }

  return {
    detailRequest,
    isSaving,
    refreshDetailRequest,
    saveRequest,
    saveRequestWithConfirmAndAction,
  }
}
