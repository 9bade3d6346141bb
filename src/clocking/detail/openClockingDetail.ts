import { currentState } from '@/core/navigation'
import { openModal } from '@/widgets/modals/modals'
import type { ClockingRequest } from '../ClockingRequest'
import { loadClockingDetail } from '../clockingRecords'
import type { ClockingDetailOptions } from './ClockingDetailCtrl'

type Circumstances = Omit<ClockingDetailOptions, 'clocking' | 'onStored'>

let isOpening = false

/** An open detail. */
interface Detail {
  /** Completes when it is closed again, with whether the clocking had changed. */
  closed: Promise<boolean>
}

/** One at a time, whatever is tapped while it is on its way. A notification may still open another one over it. */
async function inTurn(open: () => Promise<Detail | undefined>): Promise<boolean> {
  if (isOpening) return false
  isOpening = true
  const detail = await open().finally(() => (isOpening = false))
  return detail ? detail.closed : false
}

async function show(clocking: ClockingRequest, circumstances: Circumstances): Promise<Detail | undefined> {
  // Lists of clockings also hold reports of hours, which have rules of their own.
  if ((clocking.type as string) !== 'clocking') return undefined
  let hasChanged = false
  const { closed } = await openModal(() => import('@/templates/clocking/clocking-detail-modal.vue'), {
    ...circumstances,
    clocking,
    onStored: () => (hasChanged = true),
  })
  return { closed: closed.then(() => hasChanged) }
}

/** Shows a clocking that has been loaded already. */
export const showLoadedClocking = (clocking: ClockingRequest, circumstances: Circumstances = {}) =>
  inTurn(() => show(clocking, circumstances))

/**
 * Loads a clocking and shows it over the screen; the user is told when it cannot be loaded. Completes when it has been
 * closed again, with whether it was stored or decided on meanwhile.
 */
export const openClockingDetail = (
  id: string,
  circumstances: Circumstances = {},
  failureText?: string,
): Promise<boolean> =>
  inTurn(async () => {
    const asked = currentState()
    const clocking = await loadClockingDetail(id, failureText).catch(() => undefined)
    // The user may have gone on to another screen meanwhile.
    return clocking && currentState() === asked ? show(clocking, circumstances) : undefined
  })
