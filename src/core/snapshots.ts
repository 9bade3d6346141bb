import { markRaw } from 'vue'
import { mendLists } from './brokenLists'
import { inferTypes, snapshotOf } from './dates'
import type { BackendRecord } from './types'

/** By the snapshot of a mended record: what the backend really holds. */
const asReceived = new WeakMap<object, string>()

const read = (text: string) => snapshotOf(JSON.parse(text) as BackendRecord)

function snapshotFrom(text: string): BackendRecord {
  const snapshot = read(text)
  if (mendLists(snapshot)) asReceived.set(snapshot, text)
  return markRaw(snapshot)
}

/**
 * Types and mends a record that has just arrived, and gives it its snapshot. That stays a text until somebody asks for it:
 * of the thousands of people in a company hardly one is ever edited.
 */
export function takeSnapshot(record: BackendRecord): void {
  const text = JSON.stringify(record)
  inferTypes(record)
  mendLists(record)
  let snapshot: BackendRecord | undefined
  let isRead = false
  Object.defineProperty(record, '_original', {
    configurable: true,
    enumerable: true,
    get() {
      if (!isRead) snapshot = snapshotFrom(text)
      isRead = true
      return snapshot
    },
    set(value: BackendRecord | undefined) {
      snapshot = value
      isRead = true
    },
  })
}

/** What a change has to be told against. */
export function storedFormOf(snapshot: BackendRecord): BackendRecord {
  const text = asReceived.get(snapshot)
  return text === undefined ? snapshot : read(text)
}
