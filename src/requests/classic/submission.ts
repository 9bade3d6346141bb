import { ref } from 'vue'
import { eventBus } from '@/core/eventBus'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { rootScope } from '@/core/rootScope'
import type { Request, RequestAction } from '@/core/types'
import { t } from '@/l10n/translator'
import { promptForRating } from '@/widgets/messages/promptForRating'
import { showErrorMessage, showSuccessMessage } from '@/widgets/messages/toasts'
import type { HeldRequest, Save } from '../held/holdRequest'
import { forced } from '../held/forced'
import { refusalOf } from '../held/refusal'
import { showConflicts } from '../conflictsModal'
import { dialogTexts } from '../confirmations'
import { reloadRequest, type savesOf } from './saves'

interface Surroundings {
  /** Sends the pictures that the form has gathered; false when one did not arrive. */
  uploadNewAttachments(): Promise<boolean>
  /** Puts away the form, and the menu that it was opened from. */
  removeModal(): Promise<void>
}

/** Files a new request. A form that could not be sent stays open as it is, and sending again is one tap. */
export function submissionOf(
  held: HeldRequest,
  {
    guarded,
    confirmDialogWithMessages,
  }: Pick<ReturnType<typeof savesOf>, 'guarded' | 'confirmDialogWithMessages'>,
  { uploadNewAttachments, removeModal }: Surroundings,
) {
  const responseStatus = ref<'success' | 'error'>()
  /** What a vacation would leave of the year's days; below zero it takes from the next year. */
  const pending_days = ref<number>()

  /** A request whose pictures did not arrive has been stored already; what was typed since is a change of it. */
  async function file(step: Save): Promise<Request> {
    const stored = held.request.value
    if (!stored?._id) return held.save(step)
    return held.save().catch((failure: unknown) => {
      if (refusalOf(failure).nothingChanged) return stored
      throw failure
    })
  }

  async function send(step: Save): Promise<Request | undefined> {
    responseStatus.value = undefined
    showLoading()
    try {
      const stored = await file(step)
      // From here on the request exists: only what has not arrived yet is sent again.
      const arrived = await uploadNewAttachments()
      eventBus.emit('app.reloadData')
      void reloadRequest()
      if (!arrived) {
        showErrorMessage(t('toasts.picture_missing'))
        return undefined
      }
      responseStatus.value = 'success'
      showSuccessMessage(t('toasts.save_success'))
      await removeModal()
      if (rootScope.company?.app_rate) void promptForRating()
      return held.request.value ?? stored
    } catch (failure) {
      responseStatus.value = 'error'
      const { conflicts } = refusalOf(failure)
      if (!conflicts) showErrorMessage(t('toasts.save_fail'))
      else {
        await showConflicts(conflicts, {
          leave: removeModal,
          forceRequest: () => guarded(() => send({ ...step, action: 'save', changes: forced(step.changes) })),
        })
      }
      return undefined
    } finally {
      hideLoading()
    }
  }

  /**
   * The stored request, or nothing when it was not stored. What `changes` takes out of the record before it travels is
   * there again when it was refused.
   */
  async function submitRequest(
    action: RequestAction = 'save',
    changes?: Save['changes'],
  ): Promise<Request | undefined> {
    let stored: Request | undefined
    const submit = async () => void (stored = await send({ action, changes }))
    await guarded(async () => {
      const takesFromNextYear = held.request.value?.type === 'vacation' && (pending_days.value ?? 0) < 0
      if (takesFromNextYear) await confirmDialogWithMessages(dialogTexts('vacation_modal'), submit)
      else await submit()
    })
    return stored
  }

  return { responseStatus, pending_days, submitRequest }
}
