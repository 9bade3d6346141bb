import { snapshotOf } from '@/core/dates'
import type { Request } from '@/core/types'
import { isFields } from '@/held/carryEdits'
import { hasVotedSince } from './stepTaken'

/** The same for the same content, in whatever order its fields come; an empty one may be sent or not. */
function contentOf(value: unknown): unknown {
  if (value === null || value === '') return undefined
  if (Array.isArray(value)) return value.length ? value.map((entry) => contentOf(entry)) : undefined
  if (!isFields(value)) return value
  const filled = Object.keys(value)
    .sort()
    .map((name) => [name, contentOf(value[name])])
    .filter(([, content]) => content !== undefined)
  return filled.length ? filled : undefined
}

/** What somebody says yes or no to: all of the data but what is said about it, and what a decision itself writes there. */
const asked = ({ status, fraction, remotingType, manager_email, data }: Partial<Request>) =>
  JSON.stringify(
    contentOf(
      snapshotOf([
        status,
        fraction,
        remotingType,
        manager_email,
        { ...data, comments: undefined, approved: undefined },
      ]),
    ),
  )

/**
 * Whether another person has decided meanwhile, or its owner has changed what he asks for. An approval of the user's own, too,
 * may have arrived without his knowing, and counts once.
 */
export const isOvertaken = (now: Partial<Request>, seen: Partial<Request>): boolean =>
  asked(now) !== asked(seen) || hasVotedSince(now, seen)
