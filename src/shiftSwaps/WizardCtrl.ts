import { computed, nextTick, onMounted, reactive, ref } from 'vue'
import { rootScope } from '@/core/rootScope'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { WizardHandler } from '@/widgets/wizard/WizardHandler'
import type { ShiftSearch } from './shiftSearches'
import {
  chooseReceiver,
  chooseShift,
  chooseShiftInReturn,
  isComplete,
  movedItem,
  newSwap,
  type ShiftCandidate,
  type SwapRequest,
  type SwapType,
} from './swapRecord'

/** What each kind of swap begins with. */
const firstChoices: Record<SwapType, { endpoint: ShiftSearch; title: string }> = {
  free_shift: { endpoint: 'shifts_to_swap', title: 'shift_swap.choose-shift-to-free' },
  request_shift: { endpoint: 'open_shifts_for_employee', title: 'shift_swap.choose-shift-to-request' },
  swap_shift: { endpoint: 'shifts_to_swap', title: 'shift_swap.select-own-shift' },
  push_shift: { endpoint: 'shifts_to_swap', title: 'shift_swap.select-own-shift' },
  pull_shift: { endpoint: 'alternatives_for_pull_swapping', title: 'shift_swap.select-shift-to-pull' },
}

export const wizardName = 'shift_swap'

/** Leads from the kind of a swap by its shifts and people to the summary, from which it is sent. */
export function WizardCtrl(screen: AnyRequest) {
  // The record that the menu makes is not the one that the backend takes.
  if (!screen.request?.swap_type) screen.open(newSwap())

  const request = computed(() => screen.request as SwapRequest)
  const type = computed(() => request.value.swap_type as SwapType | undefined)
  /** Also when a notification has led to another company meanwhile. */
  const me = rootScope.employee
  const employeeId = me?._id ?? ''
  const active = ref(0)

  const go = (step: number) => WizardHandler.wizard(wizardName)?.goTo(step)

  // What had been chosen before the session ended is there again, and lacks only being sent.
  onMounted(() => {
    const wizard = WizardHandler.wizard(wizardName)
    if (isComplete(request.value)) wizard?.goToStep(wizard.totalStepCount() - 1)
  })

  /** What was chosen can add the step that comes next. */
  async function choose(change: (request: SwapRequest) => void): Promise<void> {
    change(request.value)
    await nextTick()
    WizardHandler.wizard(wizardName)?.next()
  }

  return reactive({
    employeeId,
    active,
    type,
    first: computed(() => type.value && firstChoices[type.value]),
    ownItem: computed(() => movedItem(request.value.swaps[0])),
    receiver: computed(() => request.value.employees_id[1]),
    /** An exchange needs a second shift, a shift that is handed over somebody who takes it. */
    hasSecondChoice: computed(() => type.value === 'swap_shift' || type.value === 'push_shift'),
    isComplete: computed(() => isComplete(request.value)),
    go,
    selectSwapType: (chosen: SwapType) =>
      choose((record) => Object.assign(record, { swap_type: chosen, employees_id: [], swaps: [] })),
    selectShift: (shift: ShiftCandidate) => choose((record) => me && chooseShift(record, shift, me)),
    selectShiftInReturn: (shift: ShiftCandidate) => choose((record) => chooseShiftInReturn(record, shift)),
    selectReceiver: (id: string) => choose((record) => chooseReceiver(record, id)),
  })
}
