import { clone, create, type Delta } from 'jsondiffpatch/with-text-diffs'
import { Refusal } from '../httpErrors.ts'
import { isRecord, type StoredRecord } from '../store.ts'

/** Items are the same only when their JSON is: the rule by which the app makes its deltas. */
const patcher = create({ objectHash: (item) => JSON.stringify(item) })

/** What the record becomes by an update: its body holds either a delta or the whole record. */
export function applyUpdate(record: StoredRecord, body: unknown): StoredRecord {
  if (!isRecord(body)) throw new Refusal(400, { err: 'bad_body' })
  if (!('_patch' in body)) return { ...body, _id: record._id }
  try {
    const patched = patcher.patch(clone(record), body._patch as Delta) as StoredRecord
    return { ...patched, _id: record._id }
  } catch (error) {
    throw new Refusal(400, { err: 'bad_patch', reason: String(error) })
  }
}
