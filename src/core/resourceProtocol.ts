import { httpEndpoint } from './backendAddress'
import { unmendLists } from './brokenLists'
import { CallFailure } from './CallFailure'
import { inferTypes, snapshotOf } from './dates'
import { never, sessionSignal } from './sessionSpan'
import { inSlices } from './slices'
import { storedFormOf, takeSnapshot } from './snapshots'
import type { BackendRecord } from './types'

/** What both resource clients share: addresses, the typing of replies, and the body of an update. */

export const resourceAddress = (entity: string, endpoint = httpEndpoint()): string => `${endpoint}/${entity}`

/** Ids also come from links and notifications, so they enter the address as one segment of its path. */
export const recordAddress = (entity: string, id: string, endpoint?: string): string =>
  `${resourceAddress(entity, endpoint)}/${encodeURIComponent(id)}`

const isRecord = (value: unknown): value is BackendRecord => typeof value === 'object' && value !== null

/** Re-types a reply and gives each record its snapshot. */
export async function receive<Reply>(reply: Reply): Promise<Reply> {
  if (Array.isArray(reply)) {
    const session = sessionSignal()
    await inSlices(reply, (record) => isRecord(record) && takeSnapshot(record))
    // A long list takes time, in which its reader may have left.
    if (session.aborted) return never()
  } else if (isRecord(reply)) takeSnapshot(reply)
  else return inferTypes(reply)
  return reply
}

/** What a query has found: a list, one record, or nothing. A web page in its place must not read as nothing. */
export async function receiveFound<Reply>(reply: Reply): Promise<Reply> {
  if (typeof reply === 'string') throw new CallFailure('nonsense')
  return receive(reply)
}

export async function receiveList<Item>(reply: Item | Item[]): Promise<Item[]> {
  // A web page, or nothing: taken as a list, it would pass for records that have gone.
  if (!isRecord(reply)) throw new CallFailure('nonsense')
  const received = Array.isArray(reply) ? reply : [reply]
  const list = received.filter(isRecord)
  lengths.set(list, received.length)
  return receive(list)
}

const lengths = new WeakMap<object, number>()

/** How many entries a list had when it arrived, the unreadable ones with it: by that a page is full. */
export const receivedLength = (list: readonly unknown[]): number => lengths.get(list) ?? list.length

/** For one record. An empty answer, or the page of a Wi-Fi sign-in, must not take its place on the screen. */
export async function receiveRecord<Item>(reply: Item): Promise<Item> {
  if (!isRecord(reply)) throw new CallFailure('nonsense')
  return receive(reply)
}

/** For steps that are answered by anything or nothing: the page of a Wi-Fi sign-in shows that they have not arrived. */
export function refusePage(reply: unknown): void {
  if (typeof reply === 'string' && reply.trimStart().startsWith('<')) throw new CallFailure('nonsense')
}

/** The answer to a save: only the record itself says that it has been stored. */
export async function receiveStored<Item extends BackendRecord>(reply: Item, sent: Item): Promise<Item> {
  const { _id, type } = (reply ?? {}) as { _id?: string; type?: unknown }
  const isSame = sent._id ? _id === sent._id : Boolean(_id)
  const isOfKind = !('type' in sent) || type === sent.type
  if (!isSame || !isOfKind) throw new CallFailure('nonsense')
  return receive(reply)
}

export interface UpdateBody {
  _id: string
  _patch: Record<string, unknown>
}

export const isUpdate = (body: unknown): body is UpdateBody => isRecord(body) && '_patch' in body

/** A new record travels whole, a known one as the delta against its snapshot. */
export async function updateBodyOf(record: BackendRecord): Promise<BackendRecord | UpdateBody> {
  if (!record._id) return record
  if (!record._original) {
    console.log('Diff not working return object', record._id)
    return record
  }
  const { deltaOf } = await import('./delta')
  const changed = snapshotOf(record)
  let _patch = deltaOf(record._original, changed)
  const stored = storedFormOf(record._original)
  if (stored !== record._original && Object.keys(_patch).length) {
    // Places in a list are those of the backend's list.
    unmendLists(stored, changed)
    _patch = deltaOf(stored, changed)
  }
  console.log('Diff calculated', Object.keys(_patch))
  return { _id: record._id, _patch }
}
