import { expect, test } from 'vitest'
import { isIban, storedIban } from './iban'

test.each([
  ['es91 2100 0418 4502 0005 1332', true],
  ['GB82WEST12345698765432', true],
  // Two digits changed places.
  ['ES9121000418450200053132', false],
  // The check digits fit, but no Spanish account is that short.
  ['ES9712345678901', false],
  ['', false],
])('%s is an account: %s', (typed, expected) => {
  expect(isIban(storedIban(typed))).toBe(expected)
})
