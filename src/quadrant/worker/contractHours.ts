import { increment_contract_hours, run_between_start_and_end } from '../aggregation'
import { get_objects_in_window_for_employee } from '../policies'
import { is_frontier, startOfDay } from '../time'
import type {
  DigestWindow,
  QuadrantEmployeeInput,
  QuadrantFilter,
  QuadrantResult,
  QuadrantWorker,
} from '../types'

/** Adds up, day by day, the hours that the contract asks for. */
export function digest_worker_hours(
  result: QuadrantResult,
  employee: QuadrantEmployeeInput,
  worker: QuadrantWorker,
  window: DigestWindow,
  _filter: QuadrantFilter,
): void {
  if (!Array.isArray(employee.contract_hours) || employee.contract_hours.length === 0) return
  const { frontier_gte, frontier_lte } = window
  const dates = { $gte: frontier_gte, $lte: frontier_lte }
  const entries = get_objects_in_window_for_employee(employee, { dates }, 'contract_hours')

  run_between_start_and_end(result, worker, frontier_gte, frontier_lte, (key, date) => {
    const day = startOfDay(date)
    const hours = entries.find(({ until }) => !until || until >= day)?.contract_hours
    const frontier = is_frontier(key, window)
    increment_contract_hours(result, worker, key, hours, frontier)
    if (!hours || frontier) return
    worker.full_contract_hours ??= []
    if (!worker.full_contract_hours.includes(hours)) worker.full_contract_hours.push(hours)
  })
}
