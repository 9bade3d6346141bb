/*
 * Lays what a machine has read over a ticket filled in by hand, and checks which values win, how
 * the category is matched and when the taxes are split again.
 */
import { expect, test } from 'vitest'
import type { RequestData } from '@/core/types'
import { withScan } from './scannedTicket'

const categories = [{ code: 'meal', name: 'Comida' }]
const ticket: RequestData = {
  amount: null,
  expense_type: 'meal',
  merchant: 'Typed',
  tax_lines: [{ tax_rate: 21 }],
}
/**
 * With several lines nothing is worked out, so the second keeps its bare rate.
 */
const twoLines = [{ tax_rate: 21, tax_base: 1, tax_amount: 1 }, { tax_rate: 10 }]

test.each<[string, RequestData, RequestData]>([
  ['nothing', {}, { expense_type: 'meal', merchant: 'Typed' }],
  ['a category in capitals', { expense_type: 'MEAL' }, { expense_type: 'meal' }],
  ['the amount', { amount: 121 }, { tax_lines: [{ tax_rate: 21, tax_base: 100, tax_amount: 21 }] }],
  [
    'no taxes',
    { amount: 12.1, tax_lines: [] },
    { tax_lines: [{ tax_rate: 21, tax_base: 10, tax_amount: 2.1 }] },
  ],
  ['several rates', { amount: 50, tax_lines: twoLines }, { amount: 50, tax_lines: twoLines }],
])('a machine that has read %s', (_, scanned, expected) => {
  // Copies are needed because the merge is shallow and writes base and tax into the tax lines
  // themselves; otherwise one case would leak into the next.
  expect(withScan(structuredClone(ticket), structuredClone(scanned), categories)).toMatchObject(expected)
})

test('a category that the company does not know is left open', () => {
  expect(withScan(ticket, { expense_type: 'yacht' }, categories)).not.toHaveProperty('expense_type')
})
