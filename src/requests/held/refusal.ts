import { callFailure } from '@/core/CallFailure'
import { isConflictReply, type RequestConflict } from '../conflicts'

/** Why a save was not stored. */
export interface Refusal {
  /** A plain save of an unchanged record: nothing was sent and nothing went wrong. */
  nothingChanged?: boolean
  /** It is no longer what the user has decided on. */
  isOvertaken?: boolean
  conflicts?: RequestConflict[]
  /** Key of the text in which the backend tells the reason. */
  msg?: string
}

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null

export function refusalOf(failure: unknown): Refusal {
  const { reason, data } = callFailure(failure)
  if (reason === 'unchanged') return { nothingChanged: true }
  if (reason === 'overtaken') return { isOvertaken: true }
  if (isConflictReply(data)) return { conflicts: data.conflicts }
  return isObject(data) && typeof data.msg === 'string' ? { msg: data.msg } : {}
}
