import { computed, ref } from 'vue'
import { callFailure } from '@/core/CallFailure'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { decidedAmong, validateRequests } from '@/requests/inbox/validateRequests'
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

  /** Others have been quicker. */
  const decided = ref<ReadonlySet<string>>(new Set())

  const sections = computed(() =>
    [...groups].flatMap(([key, listed]) => {
      const requests = listed.filter(({ _id }) => !decided.value.has(_id!))
      const count = countOf(requests)
      return requests.length ? { key, requests, count, isWhole: count === requests.length } : []
    }),
  )
  const toggle = (requests: readonly Item[]) => void (chosen.value = toggleAll(chosen.value, requests))

  /** Takes out what is decided already; true when there was any. */
  async function dropDecided(ids: readonly string[]): Promise<boolean> {
    const late = await decidedAmong(ids)
    if (!late.length) return false
    decided.value = new Set([...decided.value, ...late])
    chosen.value = new Set(ids.filter((id) => !late.includes(id)))
    showErrorMessage(t('toasts.changed_meanwhile'))
    void renewList().catch(() => {})
    return true
  }

  /**
   * True once there is nothing more to do here: they are approved and the list behind has been renewed, or others have
   * decided on everything. Otherwise the user has been told.
   */
  async function validateInBulk(): Promise<boolean> {
    if (isSending.value) return false
    isSending.value = true
    showLoading()
    try {
      const requests = sections.value.flatMap((section) => section.requests)
      const ids = requests.flatMap(({ _id }) => (chosen.value.has(_id!) ? _id! : []))
      if (await dropDecided(ids)) return !sections.value.length
      await validateRequests(ids)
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
