/*
 * Pins down the money rules for mileage, allowances and the tax lines of a ticket. The mileage and
 * tax functions change the object they are given, so the tests read their results from that same
 * object, and in the longer tax tests each step builds on what the one before has left.
 */
import { describe, expect, test } from 'vitest'
import type { RequestData, TaxLine } from '@/core/types'
import { allowanceTotal, shownAllowance } from './allowance'
import { applyMileagePolicy, applyMileageRate } from './mileage'
import {
  addNewTaxLine,
  calculateTaxes,
  checkTaxLinesFilled,
  removeTaxLine,
  taxesMatchTotal,
} from './taxLines'

// Without a rate the default applies: 12.3 km at 0.19 make 2.337, stored as 2.34.
test.each([
  [12.3, undefined, 2.34],
  [4.5, 0.19, 0.85], // the product lies just below the half
  [100, 0.26, 26],
])('%s km at %s pay %s', (mileage, rate, amount) => {
  const data: RequestData = { mileage }
  applyMileageRate(data, rate)
  expect(data.amount).toBe(amount)
})

// "Not a number" is falsy, so the old amount of 7 gives way to null, while the rate is written
// regardless of the distance.
test('an emptied distance claims nothing, and still stores the rate', () => {
  const data: RequestData = { mileage: Number.NaN, amount: 7 }
  applyMileageRate(data, 0.3)
  expect(data).toMatchObject({ amount: null, amount_per_km: 0.3 })
})

// The rate comes from the policy, then from the request, then from the default: 42 km at 0.19 pay
// 7.98, and a stored 0.3 makes 10 km pay 3. Without a distance the currency is not touched, so the
// empty one stays.
test.each([
  [{ mileage: 42 }, undefined, { amount_per_km: 0.19, amount: 7.98, currency: 'EUR' }],
  [{ mileage: 100 }, { amount: 0.25, coin_code: 'GBP' }, { amount: 25, currency: 'GBP' }],
  [{ mileage: 10, amount_per_km: 0.3 }, undefined, { amount: 3 }],
  [{ mileage: Number.NaN, amount: 7, currency: '' }, { amount: 0.25 }, { amount: null, currency: '' }],
])('%j under the policy %j becomes %j', (data: RequestData, policy, expected) => {
  applyMileagePolicy(data, policy)
  expect(data).toMatchObject(expected)
})

/**
 * Three days at 11.20 make 33.60, and with overnight stays 3 × 53.34 make 160.02. A place that
 * lacks the rate in question gives undefined, whereas an emptied number of days gives 0.
 */
const location = { amount_lunch: 11.2, amount_overnight: 53.34 }
test.each([
  [{ num_days: 3, location }, 33.6],
  [{ num_days: 3, is_overnight: true, location }, 160.02],
  [{ num_days: 3 }, undefined],
  [{ num_days: Number.NaN, location }, 0],
  [{ num_days: 3, is_overnight: true, location: { amount_lunch: 10 } }, undefined],
])('the allowance for %j is %s', (data, total) => {
  expect(allowanceTotal(data)).toBe(total)
})

// The stored 30 wins over the 33.60 that three days would come to; only without an amount is the
// sum worked out.
test('a stored allowance shows what was approved, not what its place pays today', () => {
  expect(shownAllowance({ num_days: 3, location, amount: 30 })).toBe('30.00')
  expect(shownAllowance({ num_days: 3, location })).toBe('33.60')
})

describe('the taxes of a ticket', () => {
  // The tax is what remains after rounding the base, not the rate applied to it: 10 / 1.21 gives
  // 8.26 and leaves 1.74, where 21 % of 8.26 would give 1.73 and miss the total by a cent.
  test.each([
    [121, 21, 100, 21],
    [10, 21, 8.26, 1.74],
    [59.99, 21, 49.58, 10.41],
    [50, 0, 50, 0],
    [0, 21, 0, 0],
    [null, 21, undefined, undefined],
    [Number.NaN, 21, undefined, undefined],
    [10, null, undefined, undefined],
  ])('%s at %s %% split into %s and %s', (amount, tax_rate, tax_base, tax_amount) => {
    // Both figures start at 1, so that the rows without a usable amount or rate show that old
    // values are removed.
    const line: TaxLine = { tax_rate, tax_base: 1, tax_amount: 1 }
    const ticket = { amount, tax_lines: [line] }
    calculateTaxes(ticket)
    expect([line.tax_base, line.tax_amount]).toEqual([tax_base, tax_amount])
    expect(taxesMatchTotal(ticket)).toBe(tax_base !== undefined)
  })

  // Adding a line clears the first one's derived figures. Afterwards each tax comes from its own
  // base: 50 at 21 % gives 10.50 and 40 at 10 % gives 4, which together make 104.50. Until the
  // second line is filled in, its missing values turn the sum into "not a number", which equals no
  // amount.
  test('a second line has both entered by hand, until the lines add up', () => {
    const ticket = { amount: 104.5, tax_lines: [{ tax_rate: 21 } as TaxLine] }
    calculateTaxes(ticket)
    addNewTaxLine(ticket)
    const [first, second] = ticket.tax_lines
    expect(ticket.tax_lines).toEqual([{ tax_rate: 21 }, {}])
    expect(checkTaxLinesFilled(ticket)).toBe(false)

    first.tax_base = 50
    calculateTaxes(ticket, first)
    expect(taxesMatchTotal(ticket)).toBe(false)
    Object.assign(second, { tax_rate: 10, tax_base: 40 })
    calculateTaxes(ticket, second)
    expect([first.tax_amount, second.tax_amount]).toEqual([10.5, 4])
    expect([checkTaxLinesFilled(ticket), taxesMatchTotal(ticket)]).toEqual([true, true])
  })

  // Back at one line, the base is derived from the whole amount: 121 / 1.21 is 100, leaving 21.
  test('a line that is left alone follows the amount again', () => {
    const ticket = { amount: 121, tax_lines: [{ tax_rate: 21 }, { tax_rate: 10 }] as TaxLine[] }
    removeTaxLine(ticket, 1)
    expect(ticket.tax_lines).toEqual([{ tax_rate: 21, tax_base: 100, tax_amount: 21 }])
    expect(taxesMatchTotal(ticket)).toBe(true)
  })

  // A null base stops the calculation before the old tax of 4 is overwritten. Read as zero, it
  // gives a tax of 0, and the first line's 50 alone match the amount.
  test('an emptied base is zero on the classic screens and missing in the newer views', () => {
    const emptied: TaxLine = { tax_rate: 10, tax_base: null, tax_amount: 4 }
    const ticket = { amount: 50, tax_lines: [{ tax_rate: 0, tax_base: 50, tax_amount: 0 }, emptied] }
    expect(calculateTaxes(ticket, emptied)).toBe(false)
    expect([checkTaxLinesFilled(ticket), taxesMatchTotal(ticket)]).toEqual([false, false])

    const classic = { emptyIsZero: true }
    expect(calculateTaxes(ticket, emptied, classic)).toBe(true)
    expect(emptied.tax_amount).toBe(0)
    expect([checkTaxLinesFilled(ticket, classic), taxesMatchTotal(ticket, classic)]).toEqual([true, true])
  })
})
