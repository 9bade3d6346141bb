/*
 * Runs tables of sample numbers through the checks for Spanish tax, identity, social security and
 * collegiate numbers. The first table calls the three checks of `$vatEsValidators` by name and
 * sees only a boolean. The later ones expect a pair of `isValid` and `value`, where `value` is
 * what the record gets, so a wrong number can still be one that is stored.
 */
import { describe, expect, test } from 'vitest'
import { collegiateNumberValidator, socialSecurityNumberValidator } from './officialNumbers'
import { $vatEsValidators, validateNiEs } from './spanishIds'

describe('ids and their control characters', () => {
  // For 1234567 the doubled and plain digits add up to 26, which makes the control 4, or D as a
  // letter. The kind in front decides which form passes: B takes the 4, P the D, and N either of
  // them.
  test.each([
    ['validCIF', 'B12345674', true],
    ['validCIF', 'b12345674', true],
    ['validCIF', 'B12345675', false],
    ['validCIF', 'P1234567D', true],
    ['validCIF', 'P12345674', false], // this kind has a letter
    ['validCIF', 'A1234567D', false], // and this one a digit
    ['validCIF', 'N0000000J', true],
    ['validCIF', 'N00000000', true],
    ['validCIF', undefined, false],
    ['validDNI', '12345678Z', true],
    ['validDNI', '12345678z', true],
    ['validDNI', '12345678A', false],
    ['validDNI', 'X1234567L', false],
    ['validDNI', '', false],
    ['validNIE', 'X1234567L', true],
    ['validNIE', 'y1234567x', true],
    ['validNIE', 'Z1234567R', true],
    ['validNIE', 'X1234567T', false],
  ] as const)('%s of %s: %s', (check, value, isValid) => {
    // `as const` on the table keeps the names of the checks as literal types; as plain strings
    // they could not index the object.
    expect($vatEsValidators[check](value)).toBe(isValid)
  })
})

// Length and validity are told apart here: nine characters are kept even with a wrong letter,
// eight are dropped. 1234567 leaves 19 when divided by 23, which is L, so `validDNI` alone would
// accept "1234567L".
test.each([
  ['12345678Z', true, '12345678Z'],
  ['X1234567L', true, 'X1234567L'],
  ['12345678A', false, '12345678A'],
  ['B12345674', false, 'B12345674'], // of a company
  ['1234567Z', false, undefined],
  ['1234567L', false, undefined], // a right letter does not make up for a missing digit
  ['', false, ''],
])('the document of a person "%s"', (text, isValid, value) => {
  expect(validateNiEs(text)).toEqual({ isValid, value })
})

describe('numbers of a field that must be filled', () => {
  test.each([
    [socialSecurityNumberValidator, '281234567840', true],
    [socialSecurityNumberValidator, '281234567841', false],
    [socialSecurityNumberValidator, '280123456742', true], // the zero does not count
    [socialSecurityNumberValidator, '28123456784', false],
    [socialSecurityNumberValidator, 'ab1234567840', false],
    [collegiateNumberValidator, '10000012', true],
    [collegiateNumberValidator, '28990001', true],
    [collegiateNumberValidator, '2810000012', true],
    [collegiateNumberValidator, '10000013', false],
    [collegiateNumberValidator, '28100001', false],
    [collegiateNumberValidator, '28100002', true],
    [collegiateNumberValidator, '28000080', true],
    [collegiateNumberValidator, '28000089', false],
    [collegiateNumberValidator, '5310000012', false],
    [collegiateNumberValidator, '0010000012', false],
    [collegiateNumberValidator, '281000001', false],
  ])('%o %s: %s', (check, text, isValid) => {
    // The second argument marks the field as one that must be filled. Unlike `validateNiEs`, these
    // two give no value for a wrong number, whatever its length.
    expect(check(text, true)).toEqual({ isValid, value: isValid ? text : undefined })
  })

  test('others are not checked, and an empty one is left to the form', () => {
    expect(collegiateNumberValidator('1', false)).toEqual({ isValid: true, value: '1' })
    expect(collegiateNumberValidator('', true)).toEqual({ isValid: true, value: undefined })
  })
})
