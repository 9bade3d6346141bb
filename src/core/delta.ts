import { create } from 'jsondiffpatch'

/** Items of a list are matched by their JSON text: a changed item counts as one removed and one added. */
const differ = create({ objectHash: (item) => JSON.stringify(item) })

const withoutBookkeeping = (value: unknown): unknown => {
  if (Array.isArray(value)) return value.map(withoutBookkeeping)
  if (typeof value !== 'object' || value === null || value instanceof Date) return value
  return Object.fromEntries(
    Object.entries(value)
      .filter(([key]) => !key.startsWith('$$'))
      .map(([key, item]) => [key, withoutBookkeeping(item)]),
  )
}

/** The change from one record to the other in the jsondiffpatch format; empty when nothing differs. */
export function deltaOf(from: object, to: object): Record<string, unknown> {
  const delta = differ.diff(withoutBookkeeping(from), withoutBookkeeping(to))
  return (delta as Record<string, unknown> | undefined) ?? {}
}
