import { addDays, endOfDay, format_key, readDate } from '../time'
import type { DigestWindow, QuadrantEmployeeInput, QuadrantFilter } from '../types'

export interface EmploymentWindow {
  window: DigestWindow
  contract_start?: Date
  /** The contract starts (ends) on the window's first (last) day. */
  starts_contract: boolean
  ends_contract: boolean
}

/** The filter's window narrowed to the time in which the employee works for the company. */
export function employment_window(employee: QuadrantEmployeeInput, filter: QuadrantFilter): EmploymentWindow {
  const contract_start = first_contract_day(employee)
  const start = window_start(employee, filter, contract_start)
  const end = window_end(employee, filter)
  const frontier_gte = addDays(start.date, -1)
  const frontier_lte = addDays(end.date, 1)
  return {
    window: {
      $gte: start.date,
      $lte: end.date,
      frontier_gte,
      frontier_lte,
      frontier_gte_key: format_key(frontier_gte),
      frontier_lte_key: format_key(frontier_lte),
    },
    contract_start,
    starts_contract: start.is_marked,
    ends_contract: end.is_marked,
  }
}

/** The contract in force may have replaced an older one: the first employment counts when it began before. */
function first_contract_day(employee: QuadrantEmployeeInput): Date | undefined {
  const contract = readDate(employee.contract_start_date)
  const employment = readDate(employee.employment_periods?.[0]?.startDate)
  return employment && (!contract || employment < contract) ? employment : contract
}

interface Bound {
  date: Date
  is_marked: boolean
}

function window_start(employee: QuadrantEmployeeInput, filter: QuadrantFilter, contract_start?: Date): Bound {
  const first = filter.dates.$gte
  const whole = { date: first, is_marked: false }
  const clocking_start = filter.omit_start_clocking_from ? undefined : readDate(employee.startClockingFrom)

  if (!clocking_start) {
    return contract_start && contract_start >= first ? { date: contract_start, is_marked: true } : whole
  }
  if (contract_start && contract_start > clocking_start) {
    return contract_start > first ? { date: contract_start, is_marked: true } : whole
  }
  return clocking_start > first ? { date: clocking_start, is_marked: false } : whole
}

function window_end(employee: QuadrantEmployeeInput, filter: QuadrantFilter): Bound {
  const last = filter.dates.$lte
  const contract_end = readDate(employee.contract_end_date)
  const cease = readDate(employee.ceaseDate)
  const end = cease && (!contract_end || contract_end > cease) ? cease : contract_end
  if (!end || end >= last) return { date: last, is_marked: false }
  return { date: endOfDay(end), is_marked: true }
}
