import { computed, ref } from 'vue'
import { callFailure } from '@/core/CallFailure'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { validateRequests } from '@/requests/inbox/validateRequests'
import { t } from '@/l10n/translator'
import { showErrorMessage, showSuccessMessage } from '@/widgets/messages/toasts'
import { toggleAll } from './bulkRules'

/** Choosing among the requests that can be approved in one step, and approving them. */
export function BulkValidationCtrl<Item extends { _id?: string }>(
  groups: ReadonlyMap<string, Item[]>,
  renewList: () => Promise<unknown>,
) {
  const chosen = ref<ReadonlySet<string>>(new Set())
  const isSending = ref(false)
  const countOf = (requests: readonly Item[]) => requests.filter(({ _id }) => chosen.value.has(_id!)).length

  const sections = computed(() =>
    [...groups].map(([key, requests]) => ({
      key,
      requests,
      count: countOf(requests),
      isWhole: countOf(requests) === requests.length,
    })),
  )
  const toggle = (requests: readonly Item[]) => void (chosen.value = toggleAll(chosen.value, requests))

  /** True once they are approved and the list behind has been renewed; otherwise the user has been told. */
  async function validateInBulk(): Promise<boolean> {
    if (isSending.value) return false
    isSending.value = true
    showLoading()
    try {
      const requests = [...groups.values()].flat()
      await validateRequests(requests.flatMap(({ _id }) => (chosen.value.has(_id!) ? _id! : [])))
      const outcome = t('toasts.request_approve_success')
      showSuccessMessage(outcome)
      // They are approved, whatever the list behind still shows of them.
      await renewList().catch(() => showErrorMessage(`${outcome}. ${t('toasts.update_fail')}`))
      return true
    } catch (failure) {
      showErrorMessage(t('toasts.error_try_again'))
      // One of them may have been decided meanwhile.
      if (callFailure(failure).reason === 'refused') void renewList().catch(() => {})
      return false
    } finally {
      isSending.value = false
      hideLoading()
    }
  }

  return { chosen, isSending, sections, toggle, validateInBulk }
}
