import { expect, test } from 'vitest'
import { isValidNSS } from './personalDataRules'
import { provinceOf } from './provinceOf'

test.each([
  ['281234567840', true],
  ['281234567841', false],
  ['280123456742', true], // the zero in the third place does not count
  ['28123456784', false],
  ['', true],
  ['  ', true],
  [undefined, true],
])('the social security number "%s" is valid: %s', (number, isValid) => {
  expect(isValidNSS(number)).toBe(isValid)
})

test.each([
  ['08001', 'Barcelona'],
  ['66000', 'Extranjero'],
  ['60123', undefined],
  ['2', undefined],
  [undefined, undefined],
])('the postal code %s belongs to %s', (zipCode, province) => {
  expect(provinceOf(zipCode)?.name).toBe(province)
})
