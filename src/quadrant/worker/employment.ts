import { maybe_init_day, run_between_start_and_end } from '../aggregation'
import { addDays, diffInDaysBetween, format_key, is_frontier, readDate } from '../time'
import type {
  DigestWindow,
  QuadrantEmployeeInput,
  QuadrantResult,
  QuadrantWorker,
  ShiftSequence,
} from '../types'

/**
 * Marks the days of the window on which the employee did not work for the company: those outside all of his
 * employment periods, of which the last may be open. Without known periods every day counts.
 */
export function digest_employment_periods(
  result: QuadrantResult,
  employee: QuadrantEmployeeInput,
  worker: QuadrantWorker,
  window: DigestWindow,
): void {
  const periods = (employee.employment_periods ?? []).flatMap((period) => {
    const start = readDate(period?.startDate)
    const end = readDate(period?.endDate)
    return start ? { first: Number(format_key(start)), last: end ? Number(format_key(end)) : Infinity } : []
  })
  if (periods.length === 0) return

  run_between_start_and_end(result, worker, window.frontier_gte, window.frontier_lte, (key) => {
    const day = Number(key)
    if (periods.some(({ first, last }) => first <= day && day <= last)) return
    maybe_init_day(undefined, worker, key, is_frontier(key, window))
    worker.days[key].no_contract = true
  })
}

/** For every gap between two employments, a sequence that hides what the employee would have worked there. */
export function gap_sequences(employee: QuadrantEmployeeInput): ShiftSequence[] {
  const gaps: ShiftSequence[] = []
  let last_end: Date | undefined
  for (const period of employee.employment_periods ?? []) {
    const start = readDate(period?.startDate)
    if (!start) {
      console.error('Bad employment period for worker', employee._id, period)
      continue
    }
    if (last_end && diffInDaysBetween(last_end, start) >= 2) {
      gaps.push(gap_sequence(addDays(last_end, 1), addDays(start, -1)))
    }
    last_end = readDate(period.endDate)
  }
  return gaps
}

const gap_sequence = (start: Date, end: Date): ShiftSequence => ({
  start,
  end,
  name: 'VirtualSequenceGapEmploymentPeriod',
  overwrite: true,
  virtual: true,
  days: [{ workable: false, start: new Date(0), end: new Date(0), hasBreaks: false }],
})
