import { expect, test } from 'vitest'
import { readAmount } from './readAmount'

test.each([
  ['12,5', 12.5],
  ['12.50', 12.5],
  ['1.234,56', 1234.56],
  ['1,234.56', 1234.56],
  ['1.234.567,8', 1234567.8],
  ['12,', 12],
  ['', Number.NaN],
])('"%s" is %d', (text, amount) => {
  expect(readAmount(text)).toBe(amount)
})
