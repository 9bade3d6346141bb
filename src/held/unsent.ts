import { snapshotOf } from '@/core/dates'
import { persistentStorage } from '@/core/persistentStorage'
import { sessionSignal } from '@/core/sessionSpan'
import type { Request } from '@/core/types'

/** What was being written, by who wrote it, where, and what it was for. */
const unsent = new Map<string, unknown>()

/** Whatever is being written at the moment. */
const writers = new Set<() => void>()

const writer = () => `${persistentStorage.get('userEmail')} ${persistentStorage.get('companyID')}`
const keyOf = (purpose: string) => `${writer()} ${purpose}`

/** Whoever has signed out may come back. */
function isSomebodyElses(key: string): boolean {
  const email = persistentStorage.get('userEmail')
  return email !== null && !key.startsWith(`${email} `)
}

/** Once somebody has signed in: what others were writing here is let go. */
export function forgetOthersWritten(): void {
  for (const key of unsent.keys()) if (isSomebodyElses(key)) unsent.delete(key)
}

/**
 * A session can end while somebody writes. Once he has signed in again, whoever asks for the same purpose gets what he
 * had written. Gives the function that forgets about it, for when the form closes; with "keep" the text outlives that, too.
 * A purpose that changes while he writes, as when a new request gets its id, is a function.
 */
export function keepWritten(
  purpose: string | (() => string),
  written: () => unknown,
): (last?: 'keep') => void {
  const by = writer()
  const signal = sessionSignal()
  function keep() {
    const text = !isSomebodyElses(by) && written()
    if (text) unsent.set(`${by} ${typeof purpose === 'string' ? purpose : purpose()}`, snapshotOf(text))
  }
  writers.add(keep)
  signal.addEventListener('abort', keep)
  return (last) => {
    if (last === 'keep') keep()
    writers.delete(keep)
    signal.removeEventListener('abort', keep)
  }
}

/** For whoever leads the user away from what he is writing, to something that he has asked to see. */
export const keepAllWritten = (): void => writers.forEach((keep) => keep())

/** For what is not written into a record yet, and must be there again whatever leads the user away. */
export const putAside = (purpose: string, written: unknown): void =>
  void unsent.set(keyOf(purpose), snapshotOf(written))

export function takeWritten(purpose: string): unknown {
  const key = keyOf(purpose)
  const written = unsent.get(key)
  unsent.delete(key)
  return written
}

/**
 * The same for the form of a new request of a kind. One that is stored already is kept only while some of it, such as a
 * picture, is still to be sent.
 */
export const keepUnsent = (
  kind: string,
  request: () => Request | undefined,
  isUnfinished = () => false,
): (() => void) =>
  keepWritten(`new ${kind}`, () => {
    const written = request()
    if (!written || (written._id && !isUnfinished())) return undefined
    return { written, stored: written._original }
  })

export function takeUnsent(kind: string): Request | undefined {
  const kept = takeWritten(`new ${kind}`) as { written: Request; stored?: Request } | undefined
  return kept && { ...kept.written, ...(kept.stored && { _original: kept.stored }) }
}
