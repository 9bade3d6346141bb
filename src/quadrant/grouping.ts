/*
 * Checks the requested grouping, then changes the result in place. Periods are summed before
 * buckets are made, because the combined grouping of teams and workplaces reads the period totals
 * left on each worker. A choice of day or employee needs no work, so it is dropped before anything
 * is grouped.
 */
import { group_by_dimension, group_by_period_and_dimension } from './grouping/dimensions'
import { group_by_period } from './grouping/periods'
import type { QuadrantFilter, QuadrantResult } from './types'

const TIMES = ['day', 'week', 'month', 'quarter', 'year']
const DIMENSIONS = ['employees', 'projects', 'teams', 'workplaces', 'locations']

/** Regroups a finished result in place: its days into periods, its workers into teams, projects… */
export function group_quadrant(result: QuadrantResult, filter: QuadrantFilter): void {
  const group_by = filter.group_by ?? {}
  if (group_by.time && !TIMES.includes(group_by.time)) fail(`Bad group by time: ${group_by.time}`)
  if (group_by.dimension && !DIMENSIONS.includes(group_by.dimension)) {
    fail(`unsupported dimension: ${group_by.dimension}`)
  }
  // Results come by day and by employee as they are.
  if (group_by.time === 'day') delete group_by.time
  // Deletes from the filter's own group_by object, so whoever holds that filter sees the choice
  // disappear too.
  if (group_by.dimension === 'employees') delete group_by.dimension

  const { time, dimension } = group_by
  if (time) group_by_period(result, time)
  if (dimension && time) group_by_period_and_dimension(result, time, dimension)
  else if (dimension) group_by_dimension(result, dimension, filter)
  for (const [key, bucket] of Object.entries(result.dimension ?? {})) bucket._id = key
}

function fail(message: string): never {
  console.error('Error in group by time', message)
  throw new Error(message)
}
