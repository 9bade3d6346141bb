import { days_employed, leave_account } from '../../src/quadrant/leaveBalance.ts'
import type {
  AbsenceEntry,
  Calendar,
  QuadrantCompany,
  QuadrantEmployee,
  VacationPolicy,
} from '../../src/quadrant/types.ts'
import { part, parts } from '../store.ts'

/** Whose leave is asked for, and by which rules it is counted. */
export interface Asked {
  employee: QuadrantEmployee
  company: QuadrantCompany
  calendars: Calendar[]
  /** The request that is being filed or changed, as if it were stored. */
  current?: AbsenceEntry
}

const dayKey = (date: Date) => date.toISOString().slice(0, 10)

/** The reply to "how many days have I left?". */
export function vacationBalance({ employee, company, calendars, current }: Asked, now: Date) {
  const balanceOf = (until: Date, request = current) => {
    const worker = leave_account(employee, company, until, calendars, request)
    const policy = (worker.calendar_n_contract.contract_data ?? {}) as VacationPolicy & {
      allow_vacation_fraction?: boolean
    }
    const { employed, of_year } = days_employed(worker)
    return { policy, left: ((policy.days_count ?? 0) * employed) / of_year - worker.vacations_count }
  }

  const start = current?.startDate instanceof Date ? current.startDate : now
  const endOfYear = new Date(Date.UTC(start.getUTCFullYear(), 11, 31, 23, 59, 59, 999))
  const endOfToday = new Date(`${dayKey(now)}T23:59:59.999Z`)
  const { policy, left } = balanceOf(endOfYear)
  return {
    days_count: policy.days_count,
    is_natural: Boolean(policy.is_natural),
    spend_before: policy.spend_before,
    allow_vacation_fraction: Boolean(policy.allow_vacation_fraction),
    pending_eoy: left,
    pending_today: balanceOf(endOfToday).left,
    blocking: blockingOf(company as unknown as Record<string, unknown>, current),
  }
}

/** The rule of the company that some day of the request breaks. */
function blockingOf(company: Record<string, unknown>, current: Asked['current']): unknown {
  if (!(current?.startDate instanceof Date) || !(current.endDate instanceof Date)) return false
  const [first, last] = [current.startDate, current.endDate].map(dayKey)
  const year = first.slice(0, 4)
  const broken = parts(part(company, 'parametrization'), 'vacation_blocking').find(
    ({ from, to }) => first <= `${year}-${String(to)}` && `${year}-${String(from)}` <= last,
  )
  return broken?.code ?? false
}
