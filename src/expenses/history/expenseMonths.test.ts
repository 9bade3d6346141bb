import { expect, test } from 'vitest'
import type { Request } from '@/core/types'
import { expensesByCurrency, expensesByMonth, ownExpenses, totalOf, withStatus } from './expenseMonths'

const expense = (month: number, data: Request['data'], more: Partial<Request> = {}): Request => ({
  type: 'expense',
  status: 'done',
  employees_id: 'me',
  companies_id: 'here',
  data: { startDate: new Date(2026, month, 1), ...data },
  ...more,
})

test('only what is paid or may be counts, in the order of the reply', () => {
  const list = [
    expense(2, { amount: 0.1 }),
    expense(1, { amount: 5 }, { status: 'pending' }),
    expense(2, { amount: 0.2, currency: 'USD' }),
    expense(2, { amount: null }),
    expense(2, { amount: 9 }, { status: 'canceled' }),
    expense(2, { amount: 9 }, { companies_id: 'there' }),
    expense(2, { amount: 9 }, { employees_id: 'other' }),
    // A day that a newer form has stored: midnight in Greenwich.
    expense(2, { amount: 1, startDate: new Date(Date.UTC(2026, 2, 1)) }),
  ]
  const months = expensesByMonth(ownExpenses(list, 'me', 'here'), 'YYYY-MM')
  expect([...months].map(([month, requests]) => [month, totalOf(requests)])).toEqual([
    ['2026-03', '1.30'],
    ['2026-02', '5.00'],
  ])
  expect([...expensesByCurrency(months.get('2026-03')!).keys()]).toEqual(['EUR', 'USD'])
  expect(totalOf(withStatus(months.get('2026-02')!, 'done'))).toBe('0.00')
})
