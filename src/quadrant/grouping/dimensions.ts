/*
 * Sorts the hours of a run's workers into buckets of one dimension, alone or crossed with periods.
 * Projects and locations already come split by key, while for teams and workplaces a worker's
 * whole days or periods go into each of his buckets. The crossed form relies on group_by_period
 * having filled worker.period beforehand.
 */
import {
  ABSENT_ID,
  create_aggregation_template,
  maybe_init_dimension,
  maybe_init_period,
  maybe_init_period_dimension,
  sum_aggregations,
} from '../aggregation'
import type {
  AggregationMap,
  GroupDimension,
  PeriodTime,
  QuadrantAggregation,
  QuadrantFilter,
  QuadrantResult,
  QuadrantWorker,
} from '../types'
import { period_key } from './periods'

interface Bucket {
  key: string
  label?: string
}

/** Makes the dimension's buckets, and the run's days anew from what the buckets hold. */
export function group_by_dimension(
  result: QuadrantResult,
  dimension: GroupDimension,
  filter: QuadrantFilter,
): void {
  if (dimension === 'projects' || dimension === 'locations') {
    // The bucket map is the result's own object, not a copy, so an _id set on a bucket later shows
    // up there as well.
    result.dimension = result[dimension] ?? {}
  } else {
    for (const worker of result.workers) {
      const buckets = dimension === 'teams' ? teams_shown(worker, filter) : [workplace_of(worker)]
      for (const bucket of buckets) add_worker(result, worker, bucket)
    }
  }

  // Day totals must follow the buckets, where a worker may count more than once: 4 hours of a
  // worker in two teams make a day of 8.
  result.days = {}
  for (const bucket of Object.values(result.dimension ?? {})) {
    for (const [key, day] of Object.entries(bucket.days ?? {})) {
      sum_aggregations((result.days[key] ??= create_aggregation_template(key)), day)
    }
  }
}

/** Makes the dimension's buckets by period. */
export function group_by_period_and_dimension(
  result: QuadrantResult,
  time: PeriodTime,
  dimension: GroupDimension,
): void {
  const add = (
    worker: QuadrantWorker,
    period: string,
    { key, label }: Bucket,
    hours: QuadrantAggregation,
  ) => {
    maybe_init_period_dimension(result, worker, period, key, label)
    const bucket = result.dimension![key]
    sum_aggregations(bucket.period![period], hours)
    sum_aggregations(bucket, hours)
  }

  for (const worker of result.workers) {
    if (dimension === 'projects' || dimension === 'locations') {
      for (const [key, { label, days = {} }] of Object.entries(buckets_of(worker, dimension))) {
        for (const [day_key, day] of Object.entries(days)) {
          // Days 20240311 and 20240312 of one project both give the week key 20240311 and add up
          // there.
          const period = period_key(day_key, time)
          maybe_init_period(result, worker, period)
          add(worker, period, { key, label }, day)
        }
      }
    } else {
      const buckets = dimension === 'teams' ? teams_of(worker) : [workplace_of(worker)]
      for (const bucket of buckets) {
        // These are the sums made by group_by_period; a worker without them adds nothing.
        for (const [period, hours] of Object.entries(worker.period ?? {})) add(worker, period, bucket, hours)
      }
    }
  }
}

function add_worker(result: QuadrantResult, worker: QuadrantWorker, { key, label }: Bucket): void {
  for (const [day_key, day] of Object.entries(worker.days)) {
    maybe_init_dimension(result, worker, key, label, day_key)
    const bucket = result.dimension![key]
    sum_aggregations(bucket.days![day_key], day)
    sum_aggregations(bucket, day)
  }
}

/** A worker's locations are a list of assignments until hours are counted at one. */
const buckets_of = (worker: QuadrantWorker, dimension: 'projects' | 'locations'): AggregationMap => {
  // Walking an array here would make buckets out of its indices.
  const buckets = worker[dimension]
  return buckets && !Array.isArray(buckets) ? buckets : {}
}

const teams_of = ({ teams }: QuadrantWorker): Bucket[] =>
  teams.map(({ _id, name }) => ({ key: String(_id), label: name }))

function teams_shown(worker: QuadrantWorker, filter: QuadrantFilter): Bucket[] {
  // A truthy entry in filter.teams hides that team. A worker with no team left goes to the absent
  // bucket, so his hours still count once.
  const shown = teams_of(worker).filter(({ key }) => !filter.teams?.[key])
  return shown.length > 0 ? shown : [{ key: ABSENT_ID, label: 'Sin equipo' }]
}

const workplace_of = ({ workplace_id, workplace }: QuadrantWorker): Bucket => ({
  key: workplace_id ? String(workplace_id) : ABSENT_ID,
  label: workplace?.name,
})
