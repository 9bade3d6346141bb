import { toRaw } from 'vue'
import { rootScope } from '@/core/rootScope'
import { refusalOf } from '@/requests/held/refusal'
import type { ClockingRequest } from './ClockingRequest'

/** What the backend has answered; nothing when no answer came, or only that it is in trouble. */
export function answerOf(failure: unknown): { code?: string } | undefined {
  const { status, data } = (failure ?? {}) as { status?: number; data?: { code?: string } }
  return status && status < 500 ? (data ?? {}) : undefined
}

/**
 * Whether a save that failed may have been stored. No answer says nothing, and web views send again what a broken line
 * has swallowed: what stands in a clocking's way may be itself.
 */
export const mayHaveArrived = (failure: unknown): boolean =>
  !answerOf(failure) || Boolean(refusalOf(failure).conflicts)

/** Whether it has been stored, by the user's own list: one that begins at the same moment, or that has its end. */
export function isListed({ _id, data }: ClockingRequest): boolean {
  const presences = toRaw(rootScope.employee)?.presences ?? []
  if (_id) return presences.some(({ request_id, stopDate }) => request_id === _id && stopDate)
  const start = data.startDate!.getTime()
  return presences.some(
    ({ startDate }) => startDate instanceof Date && Math.abs(startDate.getTime() - start) < 1000,
  )
}
