import type { AggregationMap, QuadrantAggregation, QuadrantEvent } from '../types'
import { add, append } from './add'
import { entry_of } from './days'

/** Hours spent on a project or at a location. */
export interface BucketEntry {
  key: string
  extra_hours?: number
  worked_hours?: number
  non_effective_hours?: number
  event?: QuadrantEvent
}

/** What was counted in the buckets whose days nobody has read yet. */
const unread = new WeakMap<QuadrantAggregation, BucketEntry[]>()

/**
 * Gives a bucket its days. Every worker has as many of them again for each project and location, and few callers
 * look: they are made when they are first read.
 */
export function give_days(bucket: QuadrantAggregation): void {
  unread.set(bucket, [])
  Object.defineProperty(bucket, 'days', DAYS_WHEN_READ)
}

const DAYS_WHEN_READ: PropertyDescriptor & ThisType<QuadrantAggregation> = {
  enumerable: true,
  configurable: true,
  get() {
    const days: AggregationMap = {}
    for (const entry of unread.get(this) ?? []) count(days, entry)
    this.days = days
    return days
  },
  set(days: AggregationMap) {
    unread.delete(this)
    Object.defineProperty(this, 'days', { value: days, writable: true, enumerable: true, configurable: true })
  },
}

export function count_on_day(bucket: QuadrantAggregation, entry: BucketEntry): void {
  const entries = unread.get(bucket)
  if (entries) entries.push(entry)
  else count((bucket.days ??= {}), entry)
}

const count = (days: AggregationMap, entry: BucketEntry) => add_entry(entry_of(days, entry.key), entry)

export function add_entry(record: QuadrantAggregation, entry: BucketEntry): void {
  const { extra_hours, worked_hours, non_effective_hours, event } = entry
  if (extra_hours) add(record, 'extra_hours', extra_hours)
  if (worked_hours) add(record, 'worked_hours', worked_hours)
  if (non_effective_hours) add(record, 'non_effective_hours', non_effective_hours)
  if (event) append(record, 'events', event)
}
