import { detail_of, increment_hours, type HoursSource } from '../aggregation'
import type { HoursDetail, QuadrantEvent } from '../types'
import type { DigestContext } from './context'

interface Origin {
  event?: QuadrantEvent
  /** The project and location where the hours were spent. */
  source?: HoursSource
  schedule_id?: string
}

/** Adds hours to a counter and to its detail, which bears the counter's name. */
export function addHours(
  { result, employee, worker }: DigestContext,
  key: string,
  counter: `${string}_hours` | 'worked_hours_reconcile_breaks',
  hours: HoursDetail,
  frontier: boolean,
  { event, source, schedule_id }: Origin = {},
): void {
  const { company } = employee
  increment_hours(
    result,
    worker,
    key,
    counter,
    detail_of(counter),
    hours,
    event,
    source,
    company,
    frontier,
    schedule_id,
  )
}
