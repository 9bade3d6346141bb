import type {
  Parametrization,
  QuadrantAggregation,
  QuadrantDayFlags,
  QuadrantEmployeeInput,
  QuadrantFilter,
  QuadrantResult,
  QuadrantWorker,
} from '../types'

/** One day of a worker while its books are closed. */
export interface DayToSquare {
  result: QuadrantResult
  filter: QuadrantFilter
  employee: QuadrantEmployeeInput
  worker: QuadrantWorker
  settings: Parametrization
  key: string
  /** The day's local midnight. */
  date: Date
  day: QuadrantAggregation
  flags: QuadrantDayFlags
  now: Date
  is_today: boolean
}

/** Hours are sums of fractions; two amounts are the same when a clock would show the same second. */
export const in_seconds = (hours: number): number => Math.round(hours * 3600)
