import type {
  DigestWindow,
  EmployeeShift,
  QuadrantEmployeeInput,
  QuadrantResult,
  QuadrantWorker,
  ShiftSequence,
} from '../types'

/** Whose account is being built, and into which result. */
export interface DigestContext {
  result: QuadrantResult
  employee: QuadrantEmployeeInput
  worker: QuadrantWorker
  window: DigestWindow
}

/** Built once for a worker, then applied to each item of one of his lists. */
export type Digest<T> = (
  result: QuadrantResult,
  employee: QuadrantEmployeeInput,
  worker: QuadrantWorker,
  window: DigestWindow,
) => (item: T) => void

/** Schedules also look at all sequences and shifts of the worker, because one can take another's day. */
export type ScheduleDigest<T> = (
  result: QuadrantResult,
  employee: QuadrantEmployeeInput,
  worker: QuadrantWorker,
  sequences: ShiftSequence[],
  shifts: EmployeeShift[],
  window: DigestWindow,
) => (item: T) => void
