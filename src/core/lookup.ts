import { toRaw } from 'vue'

interface Index {
  positions: Map<string, number>
  length: number
  first: unknown
  last: unknown
}

const indexes = new WeakMap<readonly object[], Map<PropertyKey, Index>>()

/**
 * The first item whose field has the value, a number being equal to its text. Screens ask this for every row
 * of a list of thousands, so the positions are remembered for as long as the list lives.
 */
export function findBy<Item extends object, Field extends keyof Item>(
  list: readonly Item[] | undefined,
  field: Field,
  value: unknown,
): Item | undefined {
  // Reading the length also makes a template follow a list that is filled anew.
  if (!list?.length || value === undefined || value === null) return undefined
  const items = toRaw(list)
  const key = String(value)
  const isSought = (item: Item | undefined) => item !== undefined && String(item[field]) === key
  const remembered = indexOf(items, field).positions.get(key) ?? -1
  // A change in the middle of the list leaves no trace that would be cheaper to see than the items themselves.
  const position = isSought(items[remembered]) ? remembered : items.findIndex(isSought)
  if (position !== remembered) indexes.get(items)?.delete(field)
  return list[position]
}

function indexOf<Item extends object>(items: readonly Item[], field: keyof Item): Index {
  let byField = indexes.get(items)
  if (!byField) indexes.set(items, (byField = new Map()))
  const known = byField.get(field)
  if (known && known.length === items.length && known.first === items[0] && known.last === items.at(-1)) {
    return known
  }
  const positions = new Map<string, number>()
  for (const [position, item] of items.entries()) {
    const key = String(item[field])
    if (!positions.has(key)) positions.set(key, position)
  }
  const index = { positions, length: items.length, first: items[0], last: items.at(-1) }
  byField.set(field, index)
  return index
}

/** One value counts as a list of one; an empty one as nothing. */
export function forceArray<Value>(value: Value | Value[] | undefined | null): Value[] | undefined {
  if (!value) return undefined
  return Array.isArray(value) ? value : [value]
}

/** The items of each group in their order; the groups in that of their first items. */
export function groupBy<Item, Key>(items: readonly Item[], keyOf: (item: Item) => Key): Map<Key, Item[]> {
  const groups = new Map<Key, Item[]>()
  for (const item of items) {
    const key = keyOf(item)
    const group = groups.get(key)
    if (group) group.push(item)
    else groups.set(key, [item])
  }
  return groups
}
