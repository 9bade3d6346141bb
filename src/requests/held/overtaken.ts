import { contentText } from '@/core/content'
import { snapshotOf } from '@/core/dates'
import type { Request } from '@/core/types'
import { isFields } from '@/held/carryEdits'
import { hasVotedSince } from './stepTaken'

/** An empty field may be sent or not. */
function withoutEmpty(value: unknown): unknown {
  if (value === null || value === '') return undefined
  if (Array.isArray(value)) return value.length ? value.map((entry) => withoutEmpty(entry)) : undefined
  if (!isFields(value)) return value
  const filled = Object.entries(value)
    .map(([name, entry]) => [name, withoutEmpty(entry)] as const)
    .filter(([, entry]) => entry !== undefined)
  return filled.length ? Object.fromEntries(filled) : undefined
}

/** What somebody says yes or no to: all of the data but what is said about it, and what a decision itself writes there. */
const asked = ({ status, fraction, remotingType, manager_email, data }: Partial<Request>) =>
  contentText(
    withoutEmpty(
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
