import { snapshotOf } from './dates'
import type { BackendRecord } from './types'

/** Lists whose entries stand for themselves. In others, such as the days of a week, an empty place means something. */
const entryLists = [
  'presences',
  'absences',
  'documents',
  'bpm_history',
  'comments',
  'tax_lines',
  'accepted_by_employees',
]

/** By the snapshot of a mended record: what the backend really holds. */
const asReceived = new WeakMap<object, object>()

function dropHoles(fields: unknown): boolean {
  if (typeof fields !== 'object' || fields === null) return false
  const record = fields as Record<string, unknown>
  let hasHoles = false
  for (const name of entryLists) {
    const list = record[name]
    if (!Array.isArray(list) || !list.includes(null)) continue
    record[name] = list.filter((entry) => entry !== null)
    hasHoles = true
  }
  return hasHoles
}

/** Takes empty entries out of a record that has just arrived, so that no screen fails over them. Gives its snapshot. */
export function mendLists<Snapshot extends object>(record: BackendRecord, snapshot: Snapshot): Snapshot {
  const isMended = [dropHoles(record), dropHoles((record as { data?: unknown }).data)].includes(true)
  if (!isMended) return snapshot
  const mended = snapshotOf(record) as unknown as Snapshot
  asReceived.set(mended, snapshot)
  return mended
}

/** What a change has to be told against: its places in a list are those of the backend's list. */
export const storedFormOf = (snapshot: object): object => asReceived.get(snapshot) ?? snapshot
