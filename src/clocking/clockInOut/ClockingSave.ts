import { ref, type Ref } from 'vue'
import { backUpSettings } from '@/core/persistentStorage'
import { rootScope } from '@/core/rootScope'
import { showConflicts } from '@/requests/conflictsModal'
import { refusalOf } from '@/requests/held/refusal'
import { promptForRating } from '@/widgets/messages/promptForRating'
import { showSuccessToast } from '@/widgets/messages/toasts'
import { clockingRecords } from '../clockingRecords'
import type { ClockingRequest } from '../ClockingRequest'
import { tellClockingRefusal } from '../clockingRefusals'
import { answerOf, isListed } from '../lostAnswers'
import type { OwnClockings } from '../OwnClockings'
import type { Direction } from './place'

/** Stores a clock in or out, once, and tells the user how it went. */
export function ClockingSave(own: OwnClockings, direction: Ref<Direction>, close: () => Promise<void>) {
  const isSaving = ref(false)
  /** An attempt without an answer may have been stored all the same. */
  let isUncertain = false

  async function finish(stored?: ClockingRequest): Promise<void> {
    if (stored) own.showStored(stored)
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
      await finish(await clockingRecords.upsert(clocking, { action }))
    } catch (failure) {
      const answer = answerOf(failure)
      // The clocking that is open already may be this one: web views send again what a broken line has swallowed.
      if (!answer || answer.code === 'cannot_open_new_clocking') isUncertain = true
      if (isUncertain) {
        await own.reloadOwnEmployee()
        if (isListed(clocking)) return finish()
      }
      const { conflicts } = refusalOf(failure)
      if (!conflicts || direction.value === 'out') return tellClockingRefusal(answer?.code)
      await showConflicts(conflicts, {
        forceRequest: () => store({ ...clocking, force_conflict: true }),
        leave: close,
      })
    }
  }

  /** What was typed stays on the screen until it has been stored. */
  async function store(clocking: ClockingRequest): Promise<void> {
    if (isSaving.value) return
    isSaving.value = true
    try {
      await send(clocking)
    } finally {
      isSaving.value = false
    }
  }

  return { isSaving, store }
}
