import { computed, reactive } from 'vue'
import { ownRecordIn } from '@/core/people'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { dialogTexts } from '@/requests/confirmations'
import {
  decisionOf,
  showPendingManagerApproval,
  showPendingPartnerApproval,
  showPendingYourselfApproval,
} from './swapStanding'

/** How a shift swap stands for the user, and what he may do about it. */
export function ShiftSwapCtrl(any: AnyRequest) {
  const me = computed(() => ownRecordIn(any.request?.companies_id)?._id)

  /** The key of the text that says for whom the swap waits. */
  const waitsFor = computed(() => {
    const { request } = any
    if (!request) return undefined
    if (showPendingManagerApproval(request)) return 'shift_swap.pending-manager-approval'
    if (showPendingPartnerApproval(request, me.value)) return 'shift_swap.pending-partner-approval'
    if (showPendingYourselfApproval(request, me.value)) return 'shift_swap.pending-yourself-approval'
    return undefined
  })

  return reactive({
    waitsFor,
    decision: computed(() => any.request && decisionOf(any.request, me.value)),
    /** Also to decline an exchange that a colleague has offered. */
    cancelShiftSwap: () => any.cancelRequest(dialogTexts('shift_swap.cancel_warning_message')),
    rejectShiftSwap: () =>
      any.guarded(() =>
        any.saveRequestWithAction('reject', (request) => void ((request.data ??= {}).approved = false)),
      ),
    approveShiftSwap: () => any.guarded(() => any.saveRequestWithAction('close')),
    acceptShiftSwap: () =>
      any.guarded(() =>
        any.saveEntry((request) => {
          const accepted = request.accepted_by_employees ?? []
          if (!me.value || accepted.some(({ employees_id }) => employees_id === me.value)) return
          request.accepted_by_employees = [...accepted, { employees_id: me.value }]
        }),
      ),
  })
}
