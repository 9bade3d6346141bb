import type { DigestWindow, TemporalDescriptor, TimedItem } from '../types'
import { isBeforeMinutes } from './compare'
import { plainDate, readDate, type DateLibraryValue } from './days'
import { merge_year } from './merge'

export interface DateRange {
  $gte?: Date
  $lte?: Date
}

/** True for the two days around the window, and for all beyond them. */
export function is_frontier(key: string | undefined, window: DigestWindow | undefined): boolean {
  if (!key || !window) return false
  const { frontier_gte_key: first, frontier_lte_key: last } = window
  if (key === first || key === last) return true
  // Keys of eight digits sort like their days.
  return key.length === 8 && (key < first || key > last)
}

type ClampedItem = TimedItem & { old_start?: Date; old_end?: Date; is_open?: boolean }

/** Cuts the item to the window, frontier days included; one that still goes on ends now. */
export function do_fix_range(item: ClampedItem, window?: DateRange & Partial<DigestWindow>): void {
  if (!item.end) {
    item.end = new Date()
    item.is_open = true
  }
  // What could not be read as a date is compared by the other bound.
  const badStart = typeof item.start === 'string'
  const badEnd = typeof item.end === 'string'
  if (badStart) console.error('ERROR Bad start ', item.start)
  if (badEnd) console.error('Bad end', item.end)
  if (!window || (badStart && badEnd)) return

  const start = badStart ? item.end : item.start
  const end = badEnd ? item.start : item.end
  const first = window.frontier_gte ?? window.$gte
  const last = window.frontier_lte ?? window.$lte
  if (start && first && start < first) {
    item.old_start = item.start
    item.start = first
  }
  if (end && last && end >= last) {
    item.old_end = item.end
    item.end = last
  }
}

/**
 * Makes a test of whether an item touches the range. A bound that is still a text but reads as a date becomes
 * one on the item, because whatever is let through here is counted with dates.
 */
export function date_range_filter(range?: DateRange): (item: TimedItem) => boolean {
  const { $gte, $lte } = range ?? {}
  if (!$gte && !$lte) return () => true
  return (item) => {
    if (!item.start || !item.end) return false
    if (isLibraryValue(item.start) || isLibraryValue(item.end)) throw new Error('kk1')
    const start = readDate(item.start)
    const end = readDate(item.end)
    if (!start || !end) return false
    item.start = start
    item.end = end
    return (!$lte || isBeforeMinutes(start, $lte)) && (!$gte || end >= $gte)
  }
}

function isLibraryValue(value: object): boolean {
  return typeof value === 'object' && 'toDate' in value
}

/** True when the item, open where it has no bound, holds on some day of the range. */
export function is_valid(item: TimedItem, range: DateRange): boolean {
  if (item.start && range.$lte && item.start > range.$lte) return false
  return !(item.end && range.$gte && item.end < range.$gte)
}

/** Makes a test that lets overlapping items through, in spite of its name. */
export function filter_no_overlap(range: TimedItem): (item: TimedItem) => boolean {
  return (item) =>
    !!item.start &&
    !!item.end &&
    !!range.start &&
    !!range.end &&
    item.start <= range.end &&
    item.end >= range.start
}

/** The first descriptor in force at the date. */
export function find_temporal_descriptor<T extends TemporalDescriptor>(
  date: Date | DateLibraryValue,
  descriptors: T[] | undefined,
  from?: Date,
  to?: Date,
): T | undefined {
  const day = plainDate(date)
  if (!descriptors || (to && day > to) || (from && day < from)) return undefined
  return descriptors.find((descriptor) =>
    (descriptor.periods ?? [descriptor]).some((period) => contains(period, day, !descriptor.non_periodic)),
  )
}

function contains(period: TimedItem, day: Date, everyYear: boolean): boolean {
  const start = readDate(period.start)
  const end = readDate(period.end)
  if (!start || !end) return false
  if (!everyYear) return start <= day && end >= day
  return merge_year(start, day) <= day && merge_year(end, day) >= day
}
