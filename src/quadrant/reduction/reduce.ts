/*
 * Folds a list of accounts into one from left to right, each round merging the next account into
 * the result so far. Records are shared rather than copied, so the inputs change and should not be
 * reused as separate accounts afterwards. One map of finished additions serves all the merges of a
 * round, which keeps a record reachable by two paths from being summed twice.
 */
import { empty_map, sum_aggregations } from '../aggregation'
import type {
  AggregationMap,
  QuadrantAggregation,
  QuadrantFilter,
  QuadrantResult,
  QuadrantWorker,
} from '../types'

type Reducible = QuadrantResult | null | undefined

/**
 * Merges the accounts of several groups of employees into one. The first account's records receive the sums.
 * Days, periods and dimensions are merged only when asked for.
 */
export function reduce_quadrants(
  quadrants: Reducible[],
  quadrant_filter: QuadrantFilter,
  keep_days?: boolean,
): QuadrantResult | null
export function reduce_quadrants<T>(quadrants: T, quadrant_filter: QuadrantFilter, keep_days?: boolean): T
export function reduce_quadrants(
  quadrants: unknown,
  quadrant_filter: QuadrantFilter,
  keep_days = false,
): unknown {
  // Anything but an array comes back untouched; an empty array, or one with only empty items,
  // gives null.
  if (!Array.isArray(quadrants)) return quadrants
  let reduced: QuadrantResult | null = null
  for (const quadrant of quadrants as Reducible[]) {
    if (!quadrant) {
      console.error('cannot quadrant reduce empty item of array, omitting')
      continue
    }
    // A lone account is never merged, so it keeps its own days and filter whatever keep_days says.
    reduced = reduced ? merge_results(reduced, quadrant, quadrant_filter, keep_days) : quadrant
    // Rebuilt each round, because merge_results returns a new object without this list.
    if (groups_by_dimension(quadrant_filter)) reduced.dimension_array = Object.values(reduced.dimension ?? {})
    reduced.workers = sort_by_name(reduced.workers ?? [])
  }
  return reduced
}

const groups_by_dimension = ({ group_by }: QuadrantFilter) =>
  !!group_by?.dimension && group_by.dimension !== 'employees'

const sort_by_name = (workers: QuadrantWorker[]) =>
  workers.sort((a, b) => {
    if (a.employee_full_name === b.employee_full_name) return 0
    return a.employee_full_name < b.employee_full_name ? -1 : 1
  })

function merge_results(
  a: QuadrantResult,
  b: QuadrantResult,
  quadrant_filter: QuadrantFilter,
  keep_days: boolean,
): QuadrantResult {
  const time = quadrant_filter.group_by?.time
  // No time grouping counts as by day; of days and period, at most one is merged and the other
  // becomes empty.
  const is_by_day = !time || time === 'day'
  const added: Additions = new Map()
  const merge_if = (
    keeps: boolean,
    name: 'days' | 'period' | 'projects' | 'locations' | 'dimension',
    deep = false,
  ) => (keeps ? merge_maps(a[name], b[name], deep, added) : {})

  return {
    no_workers: [b.no_workers, a.no_workers].find((list) => list?.length) ?? [],
    totals: sum_aggregations(a.totals, b.totals),
    quadrant_filter,
    workers: [...(a.workers ?? []), ...(b.workers ?? [])],
    days: merge_if(keep_days && is_by_day, 'days'),
    period: merge_if(keep_days && !is_by_day, 'period'),
    projects: merge_if(keep_days, 'projects', true),
    locations: merge_if(keep_days, 'locations', true),
    dimension: merge_if(keep_days, 'dimension', true),
    prev_month_needed: Boolean(a.prev_month_needed || b.prev_month_needed),
    prev_year_needed: Boolean(a.prev_year_needed || b.prev_year_needed),
    ...merged_references(a, b),
  }
}

/** Which record was added to which: grouped by project, the dimension's buckets are those of the projects. */
type Additions = Map<QuadrantAggregation, QuadrantAggregation>

function merge_maps(
  a: AggregationMap = {},
  b: AggregationMap = {},
  deep: boolean,
  added: Additions,
): AggregationMap {
  // Only the map is new; its records are still those of the first account, and a key found only in
  // b brings in b's own record.
  const merged: AggregationMap = Object.assign(empty_map(), a)
  for (const [key, record] of Object.entries(b)) {
    const target = (merged[key] ??= record)
    // If a project at 10 hours receives 5, it holds 15; meeting the same pair again under
    // dimension must not make it 20.
    if (target === record || added.get(record) === target) continue
    sum_aggregations(target, record, deep)
    added.set(record, target)
  }
  return merged
}

function merged_references({ ref_map: a }: QuadrantResult, { ref_map: b }: QuadrantResult) {
  if (!a && !b) return undefined
  return {
    ref_map: {
      events: { ...b?.events, ...a?.events },
      schedules: { ...b?.schedules, ...a?.schedules },
      warnings: { ...b?.warnings, ...a?.warnings },
    },
  }
}
