import { create } from 'jsondiffpatch'
import { contentText } from './content'

/** Items of a list are matched by their content: a changed item counts as one removed and one added. */
const differ = create({ objectHash: contentText })

/** What the app writes into records for its own screens: marks of a list, a person's picture, a payslip's date. */
const ownFields = new Set(['profile_picture', 'momentDate'])
const isOwn = (key: string) => key.startsWith('$$') || ownFields.has(key)

const withoutOwn = (value: unknown): unknown => {
  if (Array.isArray(value)) return value.map(withoutOwn)
  if (typeof value !== 'object' || value === null || value instanceof Date) return value
  return Object.fromEntries(
    Object.entries(value)
      .filter(([key]) => !isOwn(key))
      .map(([key, item]) => [key, withoutOwn(item)]),
  )
}

/** The change from one record to the other in the jsondiffpatch format; empty when nothing differs. */
export function deltaOf(from: object, to: object): Record<string, unknown> {
  const delta = differ.diff(withoutOwn(from), withoutOwn(to))
  return (delta as Record<string, unknown> | undefined) ?? {}
}

/** What the backend makes of a list when the change from the one to the other reaches it twice. */
export const changedTwice = (from: unknown[], to: unknown[]): unknown =>
  differ.patch(differ.clone(to), differ.diff(from, to))
