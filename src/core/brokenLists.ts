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

/**
 * A web view may send a call again when the connection breaks before its answer, and what it adds to a list then stands
 * there twice. By what an entry of these lists is told: a second one like it says nothing new.
 */
const toldBy: Record<string, (entry: never) => unknown> = {
  comments: (comment: object) => JSON.stringify(comment),
  accepted_by_employees: ({ employees_id }: { employees_id: string }) => employees_id,
  related_employees_id: (id: string) => id,
  involved_employees_id: (id: string) => id,
  escalated_employees_id: (id: string) => id,
}

/** By the snapshot of a mended record: what the backend really holds. */
const asReceived = new WeakMap<object, object>()

function mendFields(fields: unknown): boolean {
  if (typeof fields !== 'object' || fields === null) return false
  const record = fields as Record<string, unknown>
  let isMended = false
  for (const name of entryLists) {
    const list = record[name]
    if (!Array.isArray(list) || !list.includes(null)) continue
    record[name] = list.filter((entry) => entry !== null)
    isMended = true
  }
  for (const name in toldBy) {
    const list = record[name]
    if (!Array.isArray(list) || list.length < 2) continue
    const keys = list.map((entry) => toldBy[name](entry as never))
    if (new Set(keys).size === keys.length) continue
    record[name] = list.filter((_, place) => keys.indexOf(keys[place]) === place)
    isMended = true
  }
  return isMended
}

/** Takes empty and repeated entries out of a record that has just arrived, so that no screen fails over them. Gives its snapshot. */
export function mendLists<Snapshot extends object>(record: BackendRecord, snapshot: Snapshot): Snapshot {
  const isMended = [mendFields(record), mendFields((record as { data?: unknown }).data)].includes(true)
  if (!isMended) return snapshot
  const mended = snapshotOf(record) as unknown as Snapshot
  asReceived.set(mended, snapshot)
  return mended
}

/** What a change has to be told against: its places in a list are those of the backend's list. */
export const storedFormOf = (snapshot: object): object => asReceived.get(snapshot) ?? snapshot
