import { computed, ref, shallowRef } from 'vue'
import { callFailure } from '@/core/CallFailure'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import type { Request } from '@/core/types'
import { lastLook } from '@/held/lastLook'
import { t } from '@/l10n/translator'
import { showErrorMessage, showSuccessMessage } from '@/widgets/messages/toasts'
import { isOvertaken } from '../held/overtaken'
import { isMyTurn, toggleAll } from './bulkRules'
import { validateRequests } from './validateRequests'

const isOpen = (request: Partial<Request>) =>
  (!request.status || request.status === 'pending') && isMyTurn(request)

/** Choosing among the requests that can be approved in one step, and approving them. */
export function BulkValidationCtrl<Item extends Partial<Request>>(
  groups: ReadonlyMap<string, Item[]>,
  /** Gives some of them as they stand now, in the form in which they are listed. */
  readAnew: (ids: readonly string[]) => Promise<Item[]>,
  renewList: () => Promise<unknown>,
) {
  const chosen = ref<ReadonlySet<string>>(new Set())
  const isSending = ref(false)
  const countOf = (requests: readonly Item[]) => requests.filter(({ _id }) => chosen.value.has(_id!)).length

  /** By id, what has become of those that are no longer as they were listed. */
  const changed = shallowRef<ReadonlyMap<string, Item>>(new Map())
  const note = (requests: readonly Item[]) =>
    void (changed.value = new Map([...changed.value, ...requests.map((one) => [one._id!, one] as const)]))

  const sections = computed(() =>
    [...groups].flatMap(([key, listed]) => {
      const requests = listed.map((one) => changed.value.get(one._id!) ?? one).filter(isOpen)
      const count = countOf(requests)
      return requests.length ? { key, requests, count, isWhole: count === requests.length } : []
    }),
  )
  const chosenOnes = () =>
    sections.value.flatMap(({ requests }) => requests).filter(({ _id }) => chosen.value.has(_id!))
  const toggle = (requests: readonly Item[]) => void (chosen.value = toggleAll(chosen.value, requests))

  /** The chosen ones that are not what the user has seen. He sees them now, and may choose them again. */
  async function takeOutChanged(): Promise<Item[]> {
    const seen = new Map(chosenOnes().map((request) => [request._id!, request]))
    const now = (await lastLook(readAnew([...seen.keys()]))) ?? []
    const late = now.filter((one) => {
      const before = seen.get(one._id!)
      return before && isOvertaken(one, before)
    })
    note(late)
    if (late.length) toggle(late)
    return late
  }

  /**
   * True once there is nothing more to do here: they are approved, or decided on by others, and the list behind has been
   * renewed. Otherwise the user has been told.
   */
  async function validateInBulk(): Promise<boolean> {
    if (isSending.value) return false
    isSending.value = true
    showLoading()
    let late: Item[] = []
    const sentences = (...texts: string[]) =>
      [...texts, ...(late.length ? [t('toasts.changed_meanwhile')] : [])].join('. ').replaceAll('..', '.')
    try {
      late = await takeOutChanged()
      const sent = chosenOnes()
      if (sent.length) await validateRequests(sent)
      const outcome = sent.length ? [t('toasts.request_approve_success')] : []
      ;(late.length ? showErrorMessage : showSuccessMessage)(sentences(...outcome))
      chosen.value = new Set()
      note(sent.map(({ _id }) => ({ _id, status: 'done' }) as Item))
      // They are approved, whatever the list behind still shows of them.
      await renewList().catch(() => showErrorMessage(sentences(...outcome, t('toasts.update_fail'))))
      return !late.some(isOpen)
    } catch (failure) {
      showErrorMessage(sentences(t('toasts.error_try_again')))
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
