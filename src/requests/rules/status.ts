import { appStore } from '@/core/appStore'
import { findBy } from '@/core/lookup'
import type { Request } from '@/core/types'

/** What the process of a request's kind is: its end states and the names of its steps. */
export const processOf = (kind: string) =>
  findBy(appStore.state.mastertables.process_definitions, 'name', kind)

/**
 * Every kind may have states of its own; filters and badges know these three. A kind without a process counts as
 * pending.
 */
export function plainStatus({
  type,
  status,
}: Pick<Request, 'type' | 'status'>): 'pending' | 'done' | 'canceled' {
  if (status === 'pending' || status === 'done' || status === 'canceled') return status
  const process = processOf(type)
  if (!process) console.warn('No process definition for', type)
  return status && process?.end_states?.includes(status) ? 'done' : 'pending'
}

/** Nobody wants it any more. */
export const isWithdrawn = (request: Pick<Request, 'status'> | undefined): boolean =>
  request?.status === 'canceled' || request?.status === 'rejected'
