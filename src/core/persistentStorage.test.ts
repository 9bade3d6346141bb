// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { persistentStorage, storageKeyPrefix } from './persistentStorage'

test.each([
  ['userEmail', '"ana@x"', 'ana@x'],
  ['userEmail', 'ana@x', null],
  ['userEmail', '7', null],
  ['company_color', '{"a":', null],
  ['touchIdEnabled', '', null],
  ['touchIdEnabled', 'false', false],
  ['filter', 'null', null],
] as const)('of %s stored as %s is read %s', (name, stored, expected) => {
  localStorage.setItem(storageKeyPrefix + name, stored)
  expect(persistentStorage.get(name)).toBe(expected)
})
