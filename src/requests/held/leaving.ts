import { atMost } from '@/core/atMost'
import { snapshotOf } from '@/core/dates'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { sessionSignal } from '@/core/sessionSpan'
import { confirmDiscard } from '@/held/confirmDiscard'
import { leaveField } from '@/widgets/fields/leaveField'
import { closeConflicts } from '../conflictsModal'
import type { HeldRequest } from './holdRequest'

/**
 * To be asked whenever the request could not be stored: the second time that it is the same, the user may drop his edits.
 * At once where nothing else has told him.
 */
export function givingUp({
  request,
  hasEdits,
  drop,
}: Pick<HeldRequest, 'request' | 'hasEdits' | 'drop'>): (atOnce?: boolean) => Promise<boolean> {
  let refused: string | undefined
  return async (atOnce = false) => {
    // A decision that hangs can't be given up. Its outcome is told wherever the user is.
    if (atOnce && !hasEdits()) return true
    const typed = JSON.stringify(snapshotOf(request.value))
    const isAgain = typed === refused
    refused = typed
    if (!isAgain && !atOnce) return false
    if (!(await confirmDiscard())) return false
    await closeConflicts()
    // With tabs the screen stays built, and would store it when it is left the next time.
    drop()
    return true
  }
}

/**
 * Whether the screen may be left: what is typed is stored first, also in the field that has the focus. What cannot be
 * stored keeps the user until he gives it up. Whoever is led away all the same is not asked.
 */
export function leavingOf(
  held: Pick<HeldRequest, 'request' | 'settled' | 'isSaving' | 'hasEdits' | 'drop' | 'isDropped'>,
  store: () => Promise<boolean>,
): (asks?: boolean) => Promise<boolean> {
  const { request, settled, isSaving, hasEdits, isDropped } = held

  async function isStored(): Promise<boolean> {
    await leaveField()
    // Nobody is asked again about what he has given up.
    if (isDropped() && !hasEdits()) return true
    // Else the screen would seem not to have heard the tap.
    const takesTime = Boolean(request.value?._id) && (isSaving.value || hasEdits())
    if (takesTime) showLoading()
    try {
      await settled()
      return !request.value?._id || isDropped() || !hasEdits() || (await store())
    } finally {
      if (takesTime) hideLoading()
    }
  }

  const mayGiveUp = givingUp(held)

  async function mayLeave(): Promise<boolean> {
    const session = sessionSignal()
    // A line that hangs must not hold him on the screen for minutes.
    const stores = await atMost(isStored())
    if (stores) return true
    return !session.aborted && (await mayGiveUp(stores === undefined))
  }

  let leaving: Promise<boolean> | undefined
  return async (asks = true) => {
    if (!asks) return Boolean(await atMost(isStored()))
    return (leaving ??= mayLeave().finally(() => (leaving = undefined)))
  }
}
