/*
 * Checks which fields the rules report for complete, spoiled and absent ticket data.
 */
import { expect, test } from 'vitest'
import { failingFields, validators } from './requestRules'

/**
 * Zero passes as an amount, since a number only has to be finite.
 */
const ticket = { currency: 'EUR', amount: 0, expense_type: 'meal', startDate: new Date() }

test.each([
  [ticket, undefined],
  [{ ...ticket, amount: undefined }, ['amount']],
  [{ ...ticket, amount: Number.NaN, currency: '' }, ['currency', 'amount']],
  [{ ...ticket, startDate: new Date('x') }, ['startDate']],
  [undefined, ['currency', 'amount', 'expense_type', 'startDate']],
])('ticket %j fails in %j', (data, fields) => {
  // The fields come in the order of the rules; a ticket without faults gives undefined instead of
  // an empty object.
  const failing = failingFields(data, validators.expense_ticket)
  expect(failing && Object.keys(failing)).toEqual(fields)
})

test('a certified ticket also names invoice and merchant', () => {
  const failing = failingFields({ ...ticket, merchant_id: 'm1' }, validators.expense_ticket_certified)
  expect(failing).toEqual({ invoice_id: true })
})
