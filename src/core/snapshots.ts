import { markRaw, toRaw } from 'vue'
import { mendLists } from './brokenLists'
import { mendTexts } from './brokenTexts'
import { inferTypes, snapshotOf } from './dates'
import type { BackendRecord } from './types'

/** By the snapshot of a mended record: what the backend really holds. */
const asReceived = new WeakMap<object, string>()

/** With its texts mended on both sides of a delta, which is told by field, none of them passes for an edit. */
function read(text: string): BackendRecord {
  const snapshot = snapshotOf(JSON.parse(text) as BackendRecord)
  mendTexts(snapshot)
  return snapshot
}

function snapshotFrom(text: string): BackendRecord {
  const snapshot = read(text)
  if (mendLists(snapshot)) asReceived.set(snapshot, text)
  return markRaw(snapshot)
}

/** By the record: its snapshot, or the text that it is read from. */
const snapshots = new WeakMap<object, BackendRecord | string | undefined>()

/** One for all records: with accessors of its own, each would be of another shape to the web view, and slow to read. */
const original: PropertyDescriptor & ThisType<BackendRecord> = {
  configurable: true,
  enumerable: true,
  get() {
    const record = toRaw(this)
    const known = snapshots.get(record)
    if (typeof known !== 'string') return known
    const snapshot = snapshotFrom(known)
    snapshots.set(record, snapshot)
    return snapshot
  },
  set(snapshot: BackendRecord | undefined) {
    snapshots.set(toRaw(this), snapshot)
  },
}

/**
 * Types and mends a record that has just arrived, and gives it its snapshot. That stays a text until somebody asks for it:
 * of the thousands of people in a company hardly one is ever edited.
 */
export function takeSnapshot(record: BackendRecord): void {
  snapshots.set(record, JSON.stringify(record))
  inferTypes(record)
  mendLists(record)
  mendTexts(record)
  Object.defineProperty(record, '_original', original)
}

/** What a change has to be told against. */
export function storedFormOf(snapshot: BackendRecord): BackendRecord {
  const text = asReceived.get(snapshot)
  return text === undefined ? snapshot : read(text)
}
