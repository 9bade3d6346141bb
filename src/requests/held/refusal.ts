export interface ConflictEvent {
  request_type: string
  request_subtype?: string
  request_id: string
}

/** Stored requests that stand in the way of a new one. */
export interface RequestConflict {
  type: string
  /** Only an explicit false keeps the user from storing it all the same. */
  can_be_forced?: boolean
  events: ConflictEvent[]
}

export interface Refusal {
  /** A plain save of an unchanged record: nothing was sent and nothing went wrong. */
  nothingChanged: boolean
  conflicts?: RequestConflict[]
  /** Key of the text in which the backend tells the reason. */
  msg?: string
  body?: unknown
}

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null

/** The classic screens' client fails with the reply, that of the newer views with its body. */
export function refusalOf(failure: unknown): Refusal {
  if (failure === null || failure === undefined) return { nothingChanged: true }
  const body = isObject(failure) && 'data' in failure && 'status' in failure ? failure.data : failure
  if (!isObject(body)) return { nothingChanged: false, body }
  const conflicts = body.type === 400 && Array.isArray(body.conflicts) ? body.conflicts : undefined
  return {
    nothingChanged: false,
    conflicts: conflicts as RequestConflict[] | undefined,
    msg: typeof body.msg === 'string' ? body.msg : undefined,
    body,
  }
}
