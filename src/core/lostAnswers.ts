import { atMost } from './atMost'
import { callFailure } from './CallFailure'

/**
 * Stores something new, once: when an answer has got lost, nobody knows whether it was stored, and sending it again could
 * store it twice. So it is looked for, at once and before every further try, until it is found or known to be missing.
 *
 * `find` gives what was stored, and fails where that cannot be told.
 */
export function storedOnce<Stored>(
  find: () => Promise<Stored | undefined>,
  mayHaveArrived = (failure: unknown) => callFailure(failure).mayHaveArrived,
) {
  let isUncertain = false

  return async (send: () => Promise<Stored>): Promise<Stored> => {
    const arrived = isUncertain ? await find() : undefined
    if (arrived !== undefined) {
      isUncertain = false
      return arrived
    }
    try {
      const stored = await send()
      isUncertain = false
      return stored
    } catch (failure) {
      isUncertain = mayHaveArrived(failure)
      // On a line that hangs, the user has waited long enough; the next try looks for it anyway.
      const found = isUncertain ? await atMost(find()).catch(() => undefined) : undefined
      if (found === undefined) throw failure
      isUncertain = false
      return found
    }
  }
}
