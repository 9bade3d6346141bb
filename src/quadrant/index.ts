import { build, type BuildArguments } from './builder'
import { QuadrantCache } from './cache'
import { calculate_policies, calculate_rules_cfg } from './policies'
import { reduce_quadrants, ref } from './reduction'
import type { QuadrantResult } from './types'

let cache: QuadrantCache | undefined

/** Remembered as it was called: whoever passes the same records again gets the same result object. */
function remembered_build(...args: BuildArguments): QuadrantResult {
  cache ??= new QuadrantCache()
  const known = cache.get(args)
  if (known) return known
  const result = build(...args)
  cache.set(args, result)
  return result
}

/** Turns employees, their companies and the public holidays into a time account for the filter's window. */
export const build_quadrant = Object.assign(remembered_build, {
  calculate_policies,
  calculate_rules_cfg,
  ref,
  reduce: reduce_quadrants,
})

export { fromUTC, toUTC } from '../core/dates'
export { QuadrantCache } from './cache'
export type * from './types'
