import { factsOf } from '../../kinds'
import type { NewerFilter } from './RequestsFilterStore'

export interface ListQuery {
  status: { $in: string[] }
  employees_id?: { $in: string[] }
  end?: { $gte: Date }
  start?: { $lte: Date }
  type: { $in: string[] }
  subtype?: { $in: string[] }
}

/** Who has asked to cancel waits for an answer, too. */
const waiting = ['pending', 'cancel_pending']

const shown = (flags: Record<string, boolean>) => Object.keys(flags).filter((key) => flags[key])

/** The filter in the words of the backend, which lists what has not ended before the period and begins within it. */
export function listQuery({ status, type, employees_id, from, until }: NewerFilter): ListQuery {
  const picked = shown(type)
  const subtypes = picked.filter((kind) => factsOf(kind).type)
  const types = picked.map((kind) => factsOf(kind).type ?? kind)
  const hidesSome = Object.values(type).includes(false)
  return {
    status: { $in: shown(status).flatMap((one) => (one === 'pending' ? waiting : one)) },
    ...(employees_id.length && { employees_id: { $in: employees_id } }),
    ...(from && { end: { $gte: from } }),
    ...(until && { start: { $lte: until } }),
    type: { $in: [...new Set(types)] },
    ...(hidesSome && subtypes.length && { subtype: { $in: subtypes } }),
  }
}
