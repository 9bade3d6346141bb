import { snapshotOf } from '@/core/dates'
import { storedOnce } from '@/core/lostAnswers'
import type { Request } from '@/core/types'
import { carryEdits } from '@/held/carryEdits'
import { findSent, noteAnswered } from './findSent'
import type { RequestClient } from './holdRequest'

interface CreationOptions<Held extends Request> {
  /** Gives what was sent at that moment, if the backend has it; fails where that cannot be told. */
  find?: (sent: Held, at: number) => Promise<Held | undefined>
  mayHaveArrived?: (failure: unknown) => boolean
  /** What the user may have corrected since; all else stays as the attempt that has arrived tells it. */
  typedIn?: (request: Held) => unknown
}

/**
 * Files one new request, once. Where an earlier attempt turns out to have arrived, what was typed since is stored as a
 * change of it.
 */
export function creationOf<Held extends Request>(
  client: Pick<RequestClient<Held>, 'upsert'>,
  {
    find = (sent, at) => findSent(sent, at) as Promise<Held | undefined>,
    mayHaveArrived,
    typedIn = (request) => request,
  }: CreationOptions<Held> = {},
): RequestClient<Held>['upsert'] {
  let sent: { request: Held; at: number }
  /** An earlier attempt, whose answer had got lost. */
  let found: Held | undefined
  const once = storedOnce(() => find(sent.request, sent.at), mayHaveArrived)

  return async (request, params) => {
    const typed = snapshotOf(request)
    if (!found) {
      const stored = await once(() => {
        sent = { request: typed, at: Date.now() }
        return client.upsert(request, params)
      })
      noteAnswered(stored)
      if (sent.request === typed) return stored
      found = stored
    }
    const edited = { ...snapshotOf(found), _original: found._original }
    carryEdits(typedIn(sent.request), typedIn(typed), edited)
    const isEdited = JSON.stringify(snapshotOf(edited)) !== JSON.stringify(found._original)
    return isEdited ? client.upsert(edited, { ...params, action: 'save' }) : found
  }
}
