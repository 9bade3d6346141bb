/*
 * Pins down that version parts compare as numbers, 13.10 above 13.9, and that a shorter version is
 * lower unless zeros extend it.
 */
import { expect, test } from 'vitest'
import { versionCompare } from './backendAddress'

test.each([
  ['12.4.1', '13.0', {}, -1],
  ['13.0', '13.0', {}, 0],
  ['13.10', '13.9', {}, 1],
  ['13', '13.0', {}, -1],
  ['13', '13.0', { zeroExtend: true }, 0],
  ['13.0b', '13.0', {}, Number.NaN],
  ['13.0b', '13.0', { lexicographical: true }, 1],
  ['', '13.0', {}, Number.NaN],
])('version %s against %s', (first, second, options, expected) => {
  // `toBe` takes NaN as equal to NaN, which `===` would not.
  expect(versionCompare(first, second, options)).toBe(expected)
})
