import { atMost } from '@/core/atMost'
import { CallFailure } from '@/core/CallFailure'
import { sessionSignal } from '@/core/sessionSpan'

/** On a slow line the decision itself must not wait for long. */
const longestLook = 4000

/**
 * How things stand right before a decision on them is sent; nothing where that cannot be read in time: then the backend
 * has the word. Fails once the session has ended, for nobody decides in the name of whoever signs in next.
 */
export async function lastLook<Seen>(reading: Promise<Seen>): Promise<Seen | undefined> {
  const session = sessionSignal()
  const now = await atMost(reading, longestLook).catch(() => undefined)
  if (session.aborted) throw new CallFailure('unanswered')
  return now
}
