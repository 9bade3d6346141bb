import { expect, test } from 'vitest'
import { provinceOf } from './provinceOf'

test.each([
  ['08001', 'Barcelona'],
  ['66000', 'Extranjero'],
  ['60123', undefined],
  ['2', undefined],
  [undefined, undefined],
])('the postal code %s belongs to %s', (zipCode, province) => {
  expect(provinceOf(zipCode)?.name).toBe(province)
})
