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
export * from './aggregation'
export { square_worker } from './balance'
export { QuadrantCache } from './cache'
export { merge_calendars, resolve_calendar, resolve_company_calendars } from './calendars'
export { detect_conflicts } from './conflicts'
export * from './digests/clockings'
export * from './digests/requests'
export * from './digests/schedules'
export * from './digests/sequences'
export * from './digests/unavailabilities'
export * from './events'
export * from './filters'
export { group_quadrant } from './grouping'
export * from './hours'
export * from './policies'
export * from './reduction'
export * from './time'
export type * from './types'
export { digest_worker } from './worker'
export { digest_worker_hours } from './worker/contractHours'
export { digest_employment_periods } from './worker/employment'
