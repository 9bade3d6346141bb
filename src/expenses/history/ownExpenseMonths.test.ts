/*
 * Runs the paged loading against a mocked service that answers with slices of an array in memory.
 * At every request the mock notes the month totals published so far, which shows what a user would
 * see between two pages. The tests share their state: the second relies on the 660 expenses that
 * the first one has stored.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { rootScope } from '@/core/rootScope'
import type { Company, Employee, Request } from '@/core/types'
import { totalOf } from './expenseMonths'
import { expenses_by_month, isIncomplete, loadExpenseMonths } from './ownExpenseMonths'

const stored: Request[] = []
const shown: string[][] = []
let hasFailed = () => false

// Vitest hoists this call above the imports, so the arrays may only be touched inside `list`,
// which runs later.
vi.mock('@/core/CrudService', () => ({
  CrudService: class {
    async list({ filter_opts }: { filter_opts: string }) {
      shown.push([...(expenses_by_month.value?.values() ?? [])].map(totalOf))
      if (hasFailed()) throw new Error('offline')
      const { skip, limit } = JSON.parse(filter_opts) as Record<string, number>
      return stored.slice(skip, skip + limit)
    }
  },
}))

/** Sixty expenses of one euro in each month. */
const expense = (index: number): Request => ({
  _id: String(index),
  type: 'expense',
  status: 'done',
  employees_id: 'me',
  companies_id: 'here',
  data: { startDate: new Date(2026, -Math.floor(index / 60), 1), amount: 1 },
})

beforeEach(() => {
  rootScope.employee = { _id: 'me' } as Employee
  rootScope.company = { _id: 'here' } as Company
})

test('a long history shows complete months only, and in the end all of them', async () => {
  stored.push(...Array.from({ length: 660 }, (_, index) => expense(index)))
  await loadExpenseMonths()
  const full = (months: number) => Array<string>(months).fill('60.00')
  // The first page reaches into a second month, which is held back; 500 more reach into the tenth,
  // leaving nine. The third page comes back short, so all eleven are published.
  expect(shown).toEqual([[], full(1), full(9)])
  expect([...expenses_by_month.value!.values()].map(totalOf)).toEqual(full(11))
})

test('a history whose later pages have not arrived says so until they have', async () => {
  // Without months the next load counts as a first one, which publishes after each page instead of
  // only at the end.
  expenses_by_month.value = undefined
  let pages = 0
  hasFailed = () => ++pages > 1
  await expect(loadExpenseMonths()).rejects.toThrow('offline')
  expect([...(expenses_by_month.value ?? [])]).toHaveLength(1)
  expect(isIncomplete.value).toBe(true)
  hasFailed = () => false
  await loadExpenseMonths()
  expect(isIncomplete.value).toBe(false)
})
