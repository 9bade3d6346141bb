import { computed, onScopeDispose, ref } from 'vue'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { CallFailure } from '@/core/CallFailure'
import { creationOf } from '@/requests/held/creation'
import { refusalOf } from '@/requests/held/refusal'
import { keepUnsent, takeUnsent } from '@/held/unsent'
import { showSuccessToast } from '@/widgets/messages/toasts'
import { findStored, mayHaveArrived } from '../arrival'
import { ClockingPickers } from '../ClockingPickers'
import { clockingRecords } from '../clockingRecords'
import type { ClockingRequest, ClockingWeekEvent } from '../ClockingRequest'
import { refusalCode, tellClockingRefusal } from '../clockingRefusals'
import {
  exceedsEffectiveTimeLimit,
  keepStopAfterStart,
  requireManualEffectiveClocking,
  requireProjectIfNeeded,
} from '../clockingRules'
import { clockingSettings } from '../clockingSettings'
import { dayKey } from '../dayIndex'
import { isClockingSlotFree } from '../overlap'
import { showClockingFault, type ClockingFault } from '../validateClocking'
import { newManualClocking } from './newManualClocking'

export interface ManualClockingOptions {
  /** The day to be made up for. */
  day: Date
  /** The clockings on the screen, of which the new one must keep clear. */
  events: () => readonly ClockingWeekEvent[] | undefined
  /** Loads them anew; false when they could not be read. */
  reload: () => Promise<boolean>
}

/** A clocking typed by hand for a past day, which a manager then approves. */
export function ManualClockingCtrl({ day, events, reload }: ManualClockingOptions, close: () => void) {
  const kind = `clocking ${dayKey(day)}`
  const clocking = ref((takeUnsent(kind) as ClockingRequest | undefined) ?? newManualClocking(day))
  onScopeDispose(keepUnsent(kind, () => clocking.value))
  const isSaving = ref(false)
  const create = creationOf<ClockingRequest>(
    {
      // Looked for faults only once it is known not to be stored already: it would stand in its own way.
      upsert(record, params) {
        const found = fault(record)
        if (!found) return clockingRecords.upsert(record, params)
        void showClockingFault(found)
        throw new CallFailure('unchanged')
      },
    },
    { find: (sent) => findStored(sent, reload), mayHaveArrived },
  )

  function fault(typed: ClockingRequest): ClockingFault | undefined {
    const settings = clockingSettings()
    if (exceedsEffectiveTimeLimit(typed, settings)) return 'max_effective'
    if (requireProjectIfNeeded(typed, settings)) return 'required_project'
    return isClockingSlotFree(typed, events()) ? undefined : 'clocking_same_time'
  }

  async function store(): Promise<void> {
    try {
      await create(clocking.value, { action: 'save' })
    } catch (failure) {
      if (!refusalOf(failure).nothingChanged) void tellClockingRefusal(refusalCode(failure))
      return
    }
    close()
    showSuccessToast()
    await reload()
  }

  async function saveNewClocking(): Promise<void> {
    if (isSaving.value) return
    isSaving.value = true
    showLoading()
    try {
      await store()
    } finally {
      hideLoading()
      isSaving.value = false
    }
  }

  return {
    clocking,
    pickers: ClockingPickers(),
    isSaving,
    canSend: computed(
      () => !isSaving.value && !requireManualEffectiveClocking(clocking.value, clockingSettings()),
    ),
    keepStopAfterStart,
    saveNewClocking,
  }
}
