/*
 * Lists events and schedules in the records of a run, putting the same object into each list
 * instead of a copy. Records are written through `append`, which starts a new list where the old
 * one is empty, so the shared frozen list is left alone. Days and totals are filled by separate
 * functions, and an item meant for both needs both calls. Only the `maybe_` functions look for
 * duplicates.
 */
import type { QuadrantEvent, QuadrantResult, QuadrantSchedule, QuadrantWorker } from '../types'
import { append } from './add'
import { maybe_init_day } from './days'

/** The run's day lists the event even where the worker's day is a frontier day. */
export function push_event_to_day(
  result: QuadrantResult,
  worker: QuadrantWorker,
  key: string,
  event: QuadrantEvent,
): void {
  maybe_init_day(result, worker, key)
  append(worker.days[key], 'events', event)
  append(result.days[key], 'events', event)
}

export function push_event_to_global(
  result: QuadrantResult,
  worker: QuadrantWorker,
  event: QuadrantEvent,
): void {
  append(result.totals, 'events', event)
  append(worker, 'events', event)
}

/**
 * Changes the given list itself; `same` gets the known entry first and the new item second.
 */
export function maybe_push<T>(list: T[], item: T, same: (a: T, b: T) => boolean): void {
  if (!list.some((entry) => same(entry, item))) list.push(item)
}

/** Lists the event wherever no equal one is listed yet; the day must have been made. */
export function maybe_push_event_to_all(
  result: QuadrantResult,
  worker: QuadrantWorker,
  key: string,
  event: QuadrantEvent,
  same: (a: QuadrantEvent, b: QuadrantEvent) => boolean,
  frontier = false,
): void {
  const day = worker.days[key]
  // Each record is checked by itself, so an event already listed on the day can still be added to
  // the totals.
  for (const record of frontier ? [day] : [result.totals, worker, result.days[key], day]) {
    if (!record.events.some((known) => same(known, event))) append(record, 'events', event)
  }
}

type ScheduleList = 'schedules' | 'inactive_schedules' | 'deleted_schedules'

/**
 * Builds one function for each list, so that all three treat frontier days alike: the worker's day
 * gets the schedule, the run's day does not.
 */
const push_to_day =
  (list: ScheduleList) =>
  (
    result: QuadrantResult,
    worker: QuadrantWorker,
    key: string,
    schedule: QuadrantSchedule,
    frontier = false,
  ): void => {
    maybe_init_day(result, worker, key, frontier)
    append(worker.days[key], list, schedule)
    if (!frontier) append(result.days[key], list, schedule)
  }

export const push_schedule_to_day = push_to_day('schedules')
export const push_inactive_schedule_to_day = push_to_day('inactive_schedules')
export const push_deleted_schedule_to_day = push_to_day('deleted_schedules')

export function push_schedule_to_global(
  result: QuadrantResult,
  worker: QuadrantWorker,
  schedule: QuadrantSchedule,
): void {
  append(result.totals, 'schedules', schedule)
  append(worker, 'schedules', schedule)
}
