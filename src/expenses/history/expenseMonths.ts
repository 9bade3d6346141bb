import dayjs from 'dayjs'
import { calendarDay } from '@/core/dates'
import type { Request } from '@/core/types'

const counted = ['pending', 'done']

/** What the backend is asked for: every expense of the employee that has money in it, or may have. */
export const expenseFilter = (employeeId: string | undefined, period?: { start: Date; end: Date }) => ({
  status: { $in: counted },
  type: { $in: ['expense'] },
  employees_id: { $in: [employeeId] },
  ...(period && { start: { $gte: period.start }, end: { $lte: period.end } }),
})

export const listParams = (filter: object, page: { limit: number; skip?: number } = { limit: 2000 }) => ({
  custom_filter: true,
  filter: JSON.stringify(filter),
  filter_opts: JSON.stringify(page),
  include_canceled: true,
  list: true,
})

/** Whoever works for related companies has an employee record, and a history, in each. */
export const ownExpenses = (
  requests: readonly Request[],
  employeeId: string | undefined,
  companyId: string | undefined,
): Request[] =>
  requests.filter(
    ({ type, employees_id, status, companies_id }) =>
      type === 'expense' &&
      employees_id === employeeId &&
      counted.includes(status ?? '') &&
      companies_id === companyId,
  )

export type RequestsBy<Key> = Map<Key, Request[]>

function groupBy(requests: readonly Request[], keyOf: (request: Request) => string): RequestsBy<string> {
  const groups: RequestsBy<string> = new Map()
  for (const request of requests) {
    const key = keyOf(request)
    const group = groups.get(key)
    if (group) group.push(request)
    else groups.set(key, [request])
  }
  return groups
}

/** By the month of the expense, titled as `format` says; months and requests keep their order. */
export function expensesByMonth(requests: readonly Request[], format: string): RequestsBy<string> {
  /** Writing a month's name takes longer than all the rest. */
  const titles = new Map<number, string>()
  return groupBy(requests, ({ data }) => {
    const day = calendarDay(data?.startDate)
    if (!day) return '-'
    const month = day.getFullYear() * 12 + day.getMonth()
    const title = titles.get(month) ?? dayjs(day).format(format)
    titles.set(month, title)
    return title
  })
}

export const expensesByCurrency = (requests: readonly Request[]): RequestsBy<string> =>
  groupBy(requests, ({ data }) => data?.currency || 'EUR')

export const withStatus = (requests: readonly Request[], status: 'done' | 'pending'): Request[] =>
  requests.filter((request) => request.status === status)

/** The money in them, with its cents. */
export const totalOf = (requests: readonly Request[]): string =>
  requests.reduce((total, { data }) => total + (Number(data?.amount) || 0), 0).toFixed(2)
