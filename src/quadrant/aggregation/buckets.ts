import type {
  AggregationMap,
  CompanyProject,
  LocationMatch,
  QuadrantAggregation,
  QuadrantCompany,
  QuadrantResult,
  QuadrantWorker,
} from '../types'
import { location_finder, project_finder } from '../filters'
import { empty_map } from './add'
import { add_entry, count_on_day, give_days, type BucketEntry } from './bucketDays'
import { entry_of } from './days'
import { create_aggregation_template } from './template'

/** The bucket of all that has no project, location, team or workplace; entity filters know it by this name too. */
export const ABSENT_ID = '_none'

export interface Bucket {
  id: string
  label?: string
}

type BucketKind = 'projects' | 'locations'

/** The buckets of a kind. A worker's assigned locations give way to them when the first one is made. */
function buckets_of(record: QuadrantResult | QuadrantWorker, kind: BucketKind): AggregationMap {
  const buckets = record[kind]
  if (buckets && !Array.isArray(buckets)) return buckets
  return (record[kind] = empty_map())
}

function maybe_init_bucket(
  kind: BucketKind,
  result: QuadrantResult | undefined,
  worker: QuadrantWorker | undefined,
  bucket_key: string,
  label: string | undefined,
  key: string,
): void {
  for (const record of [result, worker]) {
    if (!record) continue
    entry_of(bucket_of(record, kind, { id: bucket_key, label }).days!, key)
  }
}

function bucket_of(
  record: QuadrantResult | QuadrantWorker,
  kind: BucketKind,
  { id, label }: Bucket,
): QuadrantAggregation {
  const buckets = buckets_of(record, kind)
  if (!buckets[id]) give_days((buckets[id] = create_aggregation_template(id, label)))
  return buckets[id]
}

export function maybe_init_projects(
  result: QuadrantResult | undefined,
  worker: QuadrantWorker | undefined,
  project: string,
  label: string | undefined,
  key: string,
): void {
  maybe_init_bucket('projects', result, worker, project, label, key)
}

export function maybe_init_locations(
  result: QuadrantResult | undefined,
  worker: QuadrantWorker | undefined,
  location: string,
  label: string | undefined,
  key: string,
): void {
  maybe_init_bucket('locations', result, worker, location, label, key)
}

export function maybe_init_dimension(
  result: QuadrantResult | undefined,
  _worker: QuadrantWorker,
  dimension: string,
  label: string | undefined,
  key: string,
): void {
  if (!result) return
  const bucket = entry_of((result.dimension ??= empty_map()), dimension, label)
  entry_of((bucket.days ??= {}), key)
}

export function maybe_init_period_dimension(
  result: QuadrantResult | undefined,
  _worker: QuadrantWorker,
  period: string,
  dimension: string,
  label: string | undefined,
): void {
  if (!result) return
  entry_of((result.period ??= {}), period)
  const bucket = entry_of((result.dimension ??= empty_map()), dimension, label)
  entry_of((bucket.period ??= {}), period)
}

export function project_bucket(
  company: QuadrantCompany | undefined,
  project: CompanyProject['accountProject'] | null,
): Bucket {
  if (!project) return { id: ABSENT_ID, label: 'Sin proyecto' }
  const found = project_finder(company, project)
  if (!found) return { id: String(project), label: 'PROYECTO BORRADO' }
  // Whichever way the records name it, its hours are in one bucket.
  return { id: String(found.accountProject ?? project), label: found.description ?? '' }
}

/** The place where the clocking began counts before the one where it ended. */
export function location_bucket(
  company: QuadrantCompany | undefined,
  location_match_in: LocationMatch | null | undefined,
  location_match_out: LocationMatch | null | undefined,
): Bucket {
  const match = location_match_in ?? location_match_out
  if (!match) return { id: ABSENT_ID, label: 'Sin Localización' }
  return { id: String(match._id), label: location_finder(company, match) ?? 'LOCALIZACIÓN BORRADA' }
}

/** Adds amounts and their event to a bucket and to its day, for the run and for the worker. */
export function count_in_bucket(
  kind: BucketKind,
  result: QuadrantResult,
  worker: QuadrantWorker,
  place: Bucket,
  entry: BucketEntry,
): void {
  for (const record of [result, worker]) {
    const bucket = bucket_of(record, kind, place)
    add_entry(bucket, entry)
    count_on_day(bucket, entry)
  }
}
