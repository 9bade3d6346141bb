import { contentText } from '@/core/content'

export type Fields = Record<string, unknown>

export const isFields = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value) && !(value instanceof Date)

export const isSame = (one: unknown, other: unknown) =>
  one === other ||
  (one ?? null) === (other ?? null) ||
  // Nearly always this is enough, and in long lists much quicker.
  JSON.stringify(one) === JSON.stringify(other) ||
  contentText(one) === contentText(other)

/** By what an entry is known in its list: its id, or itself where the list holds ids. */
const idOf = (entry: unknown) => (isFields(entry) ? entry._id : entry)
const isKnownById = (list: unknown): list is unknown[] =>
  Array.isArray(list) && list.every((entry) => typeof idOf(entry) === 'string')

/** The entries of `onto` with what was changed in them, without those taken away, and then the new ones. */
function carryEntries(from: unknown[], to: unknown[], onto: unknown[]): unknown[] {
  const [before, wanted, there] = [from, to, onto].map((list) => new Map(list.map((one) => [idOf(one), one])))
  const kept = [...there].filter(([id]) => !before.has(id) || wanted.has(id))
  for (const [id, entry] of kept) carryEdits(before.get(id) ?? {}, wanted.get(id), entry)
  // What others have taken away meanwhile stays so, unless it was edited here.
  const added = [...wanted].filter(([id, entry]) => !there.has(id) && !isSame(before.get(id), entry))
  return [...kept, ...added].map(([, entry]) => entry)
}

/**
 * Puts into `onto` what was changed between `from` and `to`, field by field, and in lists entry by entry where these have
 * ids. Other lists and dates count as one value: half of one and half of another would be neither's.
 */
export function carryEdits(from: unknown, to: unknown, onto: unknown): void {
  if (!isFields(from) || !isFields(to) || !isFields(onto)) return
  for (const key of new Set([...Object.keys(from), ...Object.keys(to)])) {
    if (key === '_original' || isSame(from[key], to[key])) continue
    const lists = [from[key], to[key], onto[key]]
    if (isFields(from[key]) && isFields(to[key]) && isFields(onto[key]))
      carryEdits(from[key], to[key], onto[key])
    else if (to[key] === undefined) delete onto[key]
    else if (lists.every(isKnownById) && !isSame(from[key], onto[key]))
      onto[key] = carryEntries(lists[0], lists[1], lists[2])
    else onto[key] = to[key]
  }
}

/** Whether a list differs anywhere in the two. */
export function differInLists(from: unknown, to: unknown): boolean {
  if (Array.isArray(from) || Array.isArray(to)) return !isSame(from, to)
  if (!isFields(from) || !isFields(to)) return false
  return Object.keys(to).some((key) => key !== '_original' && differInLists(from[key], to[key]))
}
