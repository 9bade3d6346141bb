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
export function ShiftSwapCtrl(screen: AnyRequest) {
  const me = computed(() => ownRecordIn(screen.request?.companies_id)?._id)

  /** The key of the text that says for whom the swap waits. */
  const waitsFor = computed(() => {
    const { request } = screen
    if (!request) return undefined
    if (showPendingManagerApproval(request)) return 'shift_swap.pending-manager-approval'
    if (showPendingPartnerApproval(request, me.value)) return 'shift_swap.pending-partner-approval'
    if (showPendingYourselfApproval(request, me.value)) return 'shift_swap.pending-yourself-approval'
    return undefined
  })

  return reactive({
    waitsFor,
    decision: computed(() => screen.request && decisionOf(screen.request, me.value)),
    /** Also to decline an exchange that a colleague has offered. */
    cancelShiftSwap: () => screen.cancelRequest(dialogTexts('shift_swap.cancel_warning_message')),
    rejectShiftSwap: () =>
      screen.guarded(() =>
        screen.saveRequestWithAction('reject', (request) => void ((request.data ??= {}).approved = false)),
      ),
    approveShiftSwap: () => screen.guarded(() => screen.saveRequestWithAction('close')),
    acceptShiftSwap: () =>
      screen.guarded(() =>
        screen.saveEntry((request) => {
          const accepted = request.accepted_by_employees ?? []
          if (!me.value || accepted.some(({ employees_id }) => employees_id === me.value)) return
          request.accepted_by_employees = [...accepted, { employees_id: me.value }]
        }),
      ),
  })
}
