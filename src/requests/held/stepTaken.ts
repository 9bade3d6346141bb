import { persistentStorage } from '@/core/persistentStorage'
import type { Request, RequestAction } from '@/core/types'

const historyOf = ({ bpm_history }: Request) => bpm_history ?? []

/**
 * Whether the user's step is in the history of a request that has been read anew. Where several have to approve, its
 * status may be the same as before; and somebody else may have brought it where the user wanted it.
 */
export function isStepTaken(now: Request, before: Request, action: RequestAction): boolean {
  const me = persistentStorage.get('userEmail')?.toLowerCase()
  return historyOf(now)
    .slice(historyOf(before).length)
    .some((step) => step.action?.name === action && (!step.by || step.by.toLowerCase() === me))
}
