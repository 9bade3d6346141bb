import type { InboxFilter, InboxMode, Request } from '@/core/types'
import { kindOf } from '../kinds'
import { plainStatus } from '../rules/status'
import { filteredKinds } from './defaultFilter'

/** Requests of any other kind always show. */
const filtered = new Set<string>(filteredKinds)

function isKindHidden(request: Request, type: InboxFilter['type']): boolean {
  const kind = kindOf(request)
  return filtered.has(kind) && type[kind] === false
}

/** Whether everybody asked for has to do with the request in the way asked for. */
function concerns(request: Request, people: InboxFilter['people']): boolean {
  const meets = (wanted: string[] | undefined, ids: string[] | undefined) =>
    !wanted?.length || Boolean(ids?.some((id) => wanted.includes(id)))
  const owners = [request.employees_id ?? []].flat()
  return (
    // What several people own together is nobody's own.
    meets(people.owner_employees_id, owners.length === 1 ? owners : []) &&
    meets(people.related_employees_id, request.related_employees_id) &&
    meets(people.involved_employees_id, request.involved_employees_id) &&
    meets(people.escalated_employees_id, request.escalated_employees_id)
  )
}

/** What a filter does not mention is shown. People are only asked for among other people's requests. */
export function passesFilter(request: Request, filter: InboxFilter, mode: InboxMode | undefined): boolean {
  if (filter.status[plainStatus(request)] === false) return false
  if (isKindHidden(request, filter.type)) return false
  return mode !== 'theirs' || concerns(request, filter.people)
}

/** Whether the list leaves out, or shows, something else than at first. */
export function isFilterActive(filter: InboxFilter, byDefault: InboxFilter): boolean {
  const differs = (chosen: Record<string, boolean>, defaults: Record<string, boolean>) =>
    Object.entries(chosen).some(([key, isShown]) => isShown !== (defaults[key] ?? true))
  return (
    differs(filter.status, byDefault.status) ||
    differs(filter.type, byDefault.type) ||
    Object.values(filter.people).some((ids) => ids?.length)
  )
}

/** The kinds that the user has picked out; none while every kind shows. */
export const pickedKinds = (type: InboxFilter['type'], kinds: readonly string[]): Set<string> =>
  new Set(Object.values(type).includes(false) ? kinds.filter((kind) => type[kind] !== false) : [])

/** Picks a kind out, or puts it back; without any picked all of them show. */
export function toggleKind(
  type: InboxFilter['type'],
  kinds: readonly string[],
  kind: string,
): InboxFilter['type'] {
  const picked = pickedKinds(type, kinds)
  if (!picked.delete(kind)) picked.add(kind)
  const all = [...new Set([...Object.keys(type), ...kinds])]
  return Object.fromEntries(all.map((one) => [one, !picked.size || picked.has(one)]))
}
