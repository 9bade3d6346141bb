import { computed, onScopeDispose, ref } from 'vue'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { keepUnsent, takeUnsent } from '@/requests/held/unsent'
import { showSuccessToast } from '@/widgets/messages/toasts'
import { ClockingPickers } from '../ClockingPickers'
import { clockingRecords } from '../clockingRecords'
import type { ClockingRequest, ClockingWeekEvent } from '../ClockingRequest'
import { tellClockingRefusal } from '../clockingRefusals'
import {
  exceedsEffectiveTimeLimit,
  keepStopAfterStart,
  requireManualEffectiveClocking,
  requireProjectIfNeeded,
} from '../clockingRules'
import { clockingSettings } from '../clockingSettings'
import { dayKey } from '../dayIndex'
import { answerOf, isListed, mayHaveArrived } from '../lostAnswers'
import { isClockingSlotFree } from '../overlap'
import { showClockingFault, type ClockingFault } from '../validateClocking'
import { newManualClocking } from './newManualClocking'

export interface ManualClockingOptions {
  /** The day to be made up for. */
  day: Date
  /** The clockings on the screen, of which the new one must keep clear. */
  events: () => readonly ClockingWeekEvent[] | undefined
  /** Loads them anew. */
  reload: () => Promise<unknown>
}

/** A clocking typed by hand for a past day, which a manager then approves. */
export function ManualClockingCtrl({ day, events, reload }: ManualClockingOptions, close: () => void) {
  const kind = `clocking ${dayKey(day)}`
  const clocking = ref((takeUnsent(kind) as ClockingRequest | undefined) ?? newManualClocking(day))
  onScopeDispose(keepUnsent(kind, () => clocking.value))
  const isSaving = ref(false)
  /** After a failure that says nothing about it. */
  let mayBeStored = false

  function fault(): ClockingFault | undefined {
    const settings = clockingSettings()
    if (exceedsEffectiveTimeLimit(clocking.value, settings)) return 'max_effective'
    if (requireProjectIfNeeded(clocking.value, settings)) return 'required_project'
    return isClockingSlotFree(clocking.value, events()) ? undefined : 'clocking_same_time'
  }

  async function finish(): Promise<void> {
    close()
    showSuccessToast()
    await reload()
  }

  /** Sending it again would store it twice. */
  async function hasArrived(): Promise<boolean> {
    await reload()
    return isListed(clocking.value)
  }

  async function store(): Promise<void> {
    if (mayBeStored && (await hasArrived())) return finish()
    const found = fault()
    if (found) return void showClockingFault(found)
    try {
      await clockingRecords.upsert(clocking.value, { action: 'save' })
    } catch (failure) {
      mayBeStored = mayHaveArrived(failure)
      if (mayBeStored && (await hasArrived())) return finish()
      return void tellClockingRefusal(answerOf(failure)?.code)
    }
    await finish()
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
