type Fields = Record<string, unknown>

const isFields = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value) && !(value instanceof Date)

const isSame = (one: unknown, other: unknown) =>
  one === other || (one ?? null) === (other ?? null) || JSON.stringify(one) === JSON.stringify(other)

/**
 * Puts into `onto` what was changed between `from` and `to`, field by field. A list or a date counts as one value:
 * half of one list and half of another would be neither's.
 */
export function carryEdits(from: unknown, to: unknown, onto: unknown): void {
  if (!isFields(from) || !isFields(to) || !isFields(onto)) return
  for (const key of new Set([...Object.keys(from), ...Object.keys(to)])) {
    if (key === '_original' || isSame(from[key], to[key])) continue
    if (isFields(from[key]) && isFields(to[key]) && isFields(onto[key]))
      carryEdits(from[key], to[key], onto[key])
    else if (to[key] === undefined) delete onto[key]
    else onto[key] = to[key]
  }
}
