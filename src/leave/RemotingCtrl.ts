import { computed, reactive } from 'vue'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { cancellableSteps } from '@/requests/classic/cancellableSteps'
import { dialogTexts } from '@/requests/confirmations'
import { isIncomplete } from '@/requests/newer/creationRules'
import { spanModeOf, useHours, type SpanMode } from '@/requests/rules/daysOrHours'

/** Remote work, on its screen and while it is filed: by days or by the hour, and the decisions about it. */
export function RemotingCtrl(screen: AnyRequest) {
  const steps = cancellableSteps(screen, (question) =>
    dialogTexts(`remoting_detail.${question}_warning_message`),
  )

  const mode = computed<SpanMode>({
    get: () => (screen.stored ? spanModeOf(screen.stored) : 'days'),
    set(chosen) {
      screen.edit((request) => (request.remotingType = chosen))
      // The day may have been changed while the hours were shown.
      if (chosen === 'days') screen.validateEndDate()
    },
  })

  /** Going back and forth between days and hours loses nothing: what the other way has asked for stays here. */
  const saveRequestAndCheck = () =>
    screen.submitRequest('save', (request) => {
      useHours(request.data, mode.value === 'hours')
      delete request.remotingType
    })

  return reactive({
    mode,
    isInvalidRemoting: computed(() => !screen.request || isIncomplete('remoting', screen.request)),
    saveRequestAndCheck,
    cancelRemoting: steps.cancel,
    approveRemoting: steps.approve,
    rejectRemoting: steps.reject,
    confirmCancellation: steps.confirmCancellation,
    rejectCancellation: steps.rejectCancellation,
    reopenRequest: steps.reopenRequest,
  })
}
export type Remoting = ReturnType<typeof RemotingCtrl>
