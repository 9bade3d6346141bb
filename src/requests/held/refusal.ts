import { isConflictReply, type RequestConflict } from '../conflicts'

/** Why a save was not stored. */
export interface Refusal {
  /** A plain save of an unchanged record: nothing was sent and nothing went wrong. */
  nothingChanged?: boolean
  conflicts?: RequestConflict[]
  /** Key of the text in which the backend tells the reason. */
  msg?: string
}

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null

/** The classic screens' client fails with the reply, that of the newer views with the reply's body. */
export function refusalOf(failure: unknown): Refusal {
  if (failure === null) return { nothingChanged: true }
  const body = isObject(failure) && 'status' in failure && 'data' in failure ? failure.data : failure
  if (isConflictReply(body)) return { conflicts: body.conflicts }
  return isObject(body) && typeof body.msg === 'string' ? { msg: body.msg } : {}
}
