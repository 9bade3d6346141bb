import { persistentStorage } from '@/core/persistentStorage'
import type { Request, RequestAction } from '@/core/types'

const isMine = (email: string) => email.toLowerCase() === persistentStorage.get('userEmail')?.toLowerCase()

const historyOf = ({ bpm_history }: Request) => bpm_history ?? []

const ownVotes = ({ vote_chain }: Partial<Request>) => vote_chain?.filter(isMine).length ?? 0

/**
 * Whether the user has approved it since. Where several do so in turn, it may stay as it was; and he may have done so before
 * it was opened again.
 */
export const hasVotedSince = (now: Partial<Request>, before: Partial<Request>): boolean =>
  ownVotes(now) > ownVotes(before)

/**
 * Whether the user's step is in the history of a request that has been read anew. Where several have to approve, its
 * status may be the same as before; and somebody else may have brought it where the user wanted it.
 */
export function isStepTaken(now: Request, before: Request, action: RequestAction): boolean {
  if (action === 'close' && hasVotedSince(now, before)) return true
  return historyOf(now)
    .slice(historyOf(before).length)
    .some((step) => step.action?.name === action && (!step.by || isMine(step.by)))
}
