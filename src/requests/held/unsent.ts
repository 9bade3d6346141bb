import { snapshotOf } from '@/core/dates'
import { persistentStorage } from '@/core/persistentStorage'
import { sessionSignal } from '@/core/sessionSpan'
import type { Request } from '@/core/types'

interface Unsent {
  /** Who was writing, where, and what kind of request. */
  key: string
  request: Request
}

let unsent: Unsent | undefined

const keyOf = (kind: string) =>
  [persistentStorage.get('userEmail'), persistentStorage.get('companyID'), kind].join(' ')

/**
 * A session can end while somebody fills in a form. Once he has signed in again, the next form of the kind holds what he
 * had written. Gives the function that forgets about it, for when the form closes.
 */
export function keepUnsent(kind: string, request: () => Request | undefined): () => void {
  const key = keyOf(kind)
  const signal = sessionSignal()
  function keep() {
    const written = request()
    if (written && !written._id) unsent = { key, request: snapshotOf(written) }
  }
  signal.addEventListener('abort', keep)
  return () => signal.removeEventListener('abort', keep)
}

export function takeUnsent(kind: string): Request | undefined {
  if (unsent?.key !== keyOf(kind)) return undefined
  const { request } = unsent
  unsent = undefined
  return request
}
