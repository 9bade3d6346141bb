import { isAxiosError } from 'axios'

/**
 * Why a call to the backend came to nothing:
 * - refused: it has answered with an error;
 * - nonsense: what came is no answer of the backend's, such as the page of a Wi-Fi sign-in, or nothing;
 * - unanswered: no answer came, as without a network;
 * - unchanged: there was nothing to save, and nothing was sent;
 * - overtaken: what was to be decided on is no longer what the user has seen, and nothing was sent.
 */
export type FailureReason = 'refused' | 'nonsense' | 'unanswered' | 'unchanged' | 'overtaken'

/** How both resource clients, and whatever else reads or writes records, fail. */
export class CallFailure extends Error {
  constructor(
    readonly reason: FailureReason,
    readonly status?: number,
    /** What the backend has answered. */
    readonly data?: unknown,
  ) {
    super(`A call to the backend was ${reason}${status ? ` (${status})` : ''}`)
    this.name = 'CallFailure'
  }

  /** Whether the backend may have carried the call out all the same. */
  get mayHaveArrived(): boolean {
    if (this.reason === 'refused') return (this.status ?? 500) >= 500
    return this.reason !== 'unchanged' && this.reason !== 'overtaken'
  }
}

export function callFailure(failure: unknown): CallFailure {
  if (failure instanceof CallFailure) return failure
  const reply = isAxiosError(failure) ? failure.response : undefined
  return reply ? new CallFailure('refused', reply.status, reply.data) : new CallFailure('unanswered')
}
