import { expect, test } from 'vitest'
import type { AggregationMap } from '@/quadrant/types'
import { balanceRows, balanceText } from './balanceRows'

test.each([
  [1.5, '+1h 30m'],
  [2, '+2h 0m'],
  [-0.25, '-0h 15m'],
  [-0.01, '-0h 0m'],
  [0.01, ''],
  [-7.999999999999999, '-8h 0m'],
  [0, ''],
  [undefined, ''],
])('a balance of %s hours reads "%s"', (hours, text) => {
  expect(balanceText(hours)).toBe(text)
})

test('months with neither hours nor balance are left out, the latest comes first', () => {
  const figures = {
    '20240101': { worked_hours: 0, measured_overtime_hours: -2 },
    '20240201': { worked_hours: 0, measured_overtime_hours: 0 },
    '20240301': { worked_hours: 160, measured_overtime_hours: 0 },
  } as unknown as AggregationMap
  expect(balanceRows(figures, 'MM YYYY').map(({ title, value }) => [title, value])).toEqual([
    ['03 2024', ''],
    ['01 2024', '-2h 0m'],
  ])
})
