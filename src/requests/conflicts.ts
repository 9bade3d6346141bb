/** An existing request that stands in the way of the one being saved. */
export interface ConflictEvent {
  request_type: string
  /** The code of an absence or of a sick leave. */
  request_subtype?: string
  request_id: string
}

/** Why the backend refused a save. */
export interface RequestConflict {
  /** Names the family of texts that tell about it. */
  type: string
  can_be_forced?: boolean
  events: ConflictEvent[]
}

/** The body with which the backend refuses a save that others stand in the way of. */
export interface ConflictReply {
  type: 400
  conflicts: RequestConflict[]
}

export function isConflictReply(body: unknown): body is ConflictReply {
  if (typeof body !== 'object' || body === null) return false
  const { type, conflicts } = body as Partial<ConflictReply>
  return type === 400 && Array.isArray(conflicts)
}

/** Only a plain "no" forbids it; what the backend does not say can be forced. */
export const canForceCreation = (conflicts: readonly RequestConflict[]): boolean =>
  conflicts.every((conflict) => conflict.can_be_forced !== false)
