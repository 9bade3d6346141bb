import { ref, type Ref } from 'vue'
import { backUpSettings } from '@/core/persistentStorage'
import { renewOwnRecord } from '@/core/renewOwnRecord'
import { rootScope } from '@/core/rootScope'
import { sessionSignal } from '@/core/sessionSpan'
import { showConflicts } from '@/requests/conflictsModal'
import { creationOf } from '@/requests/held/creation'
import { refusalOf } from '@/requests/held/refusal'
import { promptForRating } from '@/widgets/messages/promptForRating'
import { showSuccessToast } from '@/widgets/messages/toasts'
import { findStored, mayHaveArrived } from '../arrival'
import { clockingRecords } from '../clockingRecords'
import type { ClockingRequest } from '../ClockingRequest'
import { refusalCode, tellClockingRefusal } from '../clockingRefusals'
import type { OwnClockings } from '../OwnClockings'
import type { Direction } from './place'
import { typedFields } from './typedFields'

/** One clocking is sent at a time, also when its dialog has gone meanwhile. */
const isSaving = ref(false)
let running: Promise<void> = Promise.resolve()

/** Completes when no clocking is on its way any more: until then nobody knows whether the user is clocked in. */
export const clockingSent = (): Promise<void> => running

/** The answer for somebody who has gone never comes. */
async function oneAtATime(work: () => Promise<void>): Promise<void> {
  if (isSaving.value) return
  isSaving.value = true
  const gone = new Promise<void>((resolve) => sessionSignal().addEventListener('abort', () => resolve()))
  running = Promise.race([work(), gone]).finally(() => (isSaving.value = false))
  await running
}

/** Stores a clock in or out, once, and tells the user how it went. */
export function ClockingSave(own: OwnClockings, direction: Ref<Direction>, close: () => Promise<void>) {
  const storedAsTyped = creationOf<ClockingRequest>(clockingRecords, {
    find: (sent) => findStored(sent, renewOwnRecord),
    mayHaveArrived,
    typedIn: typedFields,
  })

  async function finish(stored: ClockingRequest): Promise<void> {
    own.showStored(stored)
    showSuccessToast()
    await close()
    void own.reloadOwnEmployee()
    if (direction.value === 'in') return
    void backUpSettings()
    if (rootScope.company?.app_rate) void promptForRating()
  }

  async function send(clocking: ClockingRequest): Promise<void> {
    const action = !clocking._id || clocking.subtype === 'manual' ? 'save' : 'close_employee'
    try {
      await finish(await storedAsTyped(clocking, { action }))
    } catch (failure) {
      const { conflicts } = refusalOf(failure)
      if (!conflicts || direction.value === 'out') return tellClockingRefusal(refusalCode(failure))
      await showConflicts(conflicts, {
        forceRequest: () => store({ ...clocking, force_conflict: true }),
        leave: close,
      })
    }
  }

  /** What was typed stays on the screen until it has been stored. */
  const store = (clocking: ClockingRequest) => oneAtATime(() => send(clocking))

  return { isSaving, store }
}
