import type { QuadrantResult } from '../types'
import { resolve_references } from './references'

/**
 * Puts the event records back in place of their keys, in a result as the backend sends it. Warnings come back
 * as their type alone.
 */
export function ref(result: QuadrantResult): QuadrantResult {
  const { ref_map } = result
  if (!ref_map) return result
  for (const holder of [result, ...(result.workers ?? [])]) {
    for (const aggregation of [...Object.values(holder.period ?? {}), ...Object.values(holder.days ?? {})]) {
      resolve_references(
        aggregation,
        (key) => ref_map.events[key] ?? null,
        (key) => ({ type: key }),
      )
    }
  }
  delete result.ref_map
  return result
}
