import { toRaw } from 'vue'
import { callFailure } from '@/core/CallFailure'
import { rootScope } from '@/core/rootScope'
import { refusalOf } from '@/requests/held/refusal'
import { isWithdrawn } from '@/requests/rules/status'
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

const isSameMoment = (one: unknown, other: unknown) =>
  one instanceof Date && other instanceof Date && Math.abs(one.getTime() - other.getTime()) < 1000

/** In the user's own list: this one with its end or, where it is new, the one with its times. */
function listed({ _id, data }: ClockingRequest) {
  const presences = toRaw(rootScope.employee)?.presences ?? []
  if (_id) return presences.find(({ request_id, stopDate }) => request_id === _id && stopDate)
  return presences.find(
    ({ type, status, startDate, stopDate }) =>
      // Reported hours, and a clocking that came to nothing, may begin at the same moment.
      type === 'clocking' &&
      !isWithdrawn({ status }) &&
      isSameMoment(startDate, data.startDate) &&
      // All forms begin with the same hour. What was clocked on the spot may have been ended since.
      (!data.stopDate || isSameMoment(stopDate, data.stopDate)),
  )
}
export const isListed = (clocking: ClockingRequest) => Boolean(listed(clocking))

/** The record, if it has been stored. `reload` reads the user's own list; where it can't, the one on the phone proves nothing. */
export async function findStored(
  clocking: ClockingRequest,
  reload: () => Promise<boolean>,
): Promise<ClockingRequest | undefined> {
  if (!(await reload())) throw new Error('Nobody knows whether the clocking has been stored')
  const entry = listed(clocking)
  if (!entry?.request_id) return undefined
  // The list is proof enough, and a second call would make the user wait: the record is as it was sent.
  const sent = { ...clocking, _id: entry.request_id, status: entry.status } as ClockingRequest
  return { ...sent, _original: sent }
}
