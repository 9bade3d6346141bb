import type { StoredRecord } from '../store.ts'
import type { Call } from './call.ts'

/** What a resource does beyond storing its records; each part may be missing. */
export interface ResourceRules {
  /** The reply to a list call. Without it, all records that the filter keeps. */
  list?(call: Call): StoredRecord[]
  /** Whether the call may read this record by its id. */
  mayRead?(record: StoredRecord, call: Call): boolean
  mayWrite?(record: StoredRecord, call: Call): boolean
  /** The record as it is sent, with the fields that the backend works out. */
  present?(record: StoredRecord, call: Call): StoredRecord
  /** Names of the fields that `present` adds: they are not stored when a client sends them back. */
  derived?: readonly string[]
  /** The record as it is stored, after a creation or an update with its workflow step. */
  beforeSave?(record: StoredRecord, call: Call, action: string | undefined, isNew: boolean): StoredRecord
  /** Records that are created by an update under an id that the client chose. */
  clientChoosesId?: boolean
  /** The reply to a read of a record that doesn't exist. */
  missing?(): unknown
}
