import { toRaw } from 'vue'
import { callFailure } from '@/core/CallFailure'
import { rootScope } from '@/core/rootScope'
import { refusalOf } from '@/requests/held/refusal'
import type { ClockingRequest } from './ClockingRequest'
import { refusalCode } from './clockingRefusals'

/**
 * Whether a save that failed may have been stored. Web views send again what a broken line has swallowed: what stands in
 * a clocking's way, as a conflict or as one that is open already, may be itself.
 */
export const mayHaveArrived = (failure: unknown): boolean =>
  callFailure(failure).mayHaveArrived ||
  Boolean(refusalOf(failure).conflicts) ||
  refusalCode(failure) === 'cannot_open_new_clocking'

/** By the user's own list: one that begins at the same moment, or that has its end. */
function isListed({ _id, data }: ClockingRequest): boolean {
  const presences = toRaw(rootScope.employee)?.presences ?? []
  if (_id) return presences.some(({ request_id, stopDate }) => request_id === _id && stopDate)
  const start = data.startDate!.getTime()
  return presences.some(
    ({ startDate }) => startDate instanceof Date && Math.abs(startDate.getTime() - start) < 1000,
  )
}

/** Whether it has been stored. `reload` reads the user's own list; where it can't, the one on the phone proves nothing. */
export async function hasArrived(
  clocking: ClockingRequest,
  reload: () => Promise<boolean>,
): Promise<boolean> {
  if (!(await reload())) throw new Error('Nobody knows whether the clocking has been stored')
  return isListed(clocking)
}
