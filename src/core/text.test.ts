// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import {
  capitalizeWords,
  decimalHoursToTime,
  endsWith,
  hiddenIban,
  htmlToText,
  onlyNullOrUndefined,
  removeAccents,
  removeDiacritics,
  slugify,
  slugifyKeepingUnderscores,
  socialSecurityNumberFormat,
  textMatches,
} from './text'

// Runs of separators shrink to one "-" before the ends are trimmed, so taking a single "-" from
// each end is enough, and "---" leaves nothing. The last row but one shows the difference: the
// final underscore is a separator for `slugify` and a letter for the other.
test.each([
  [' Hello World_2024 -- Final! ', 'hello-world-2024-final', 'hello-world_2024-final'],
  ['Nómina Enero_2024 (copia)', 'nmina-enero-2024-copia', 'nmina-enero_2024-copia'],
  ['--A b_', 'a-b', 'a-b_'],
  ['---', '', ''],
])('the slugs of "%s"', (text, slug, withUnderscores) => {
  expect(slugify(text)).toBe(slug)
  expect(slugifyKeepingUnderscores(text)).toBe(withUnderscores)
})

// Only a falsy value gives "0m". The text "0", a time that rounds to no minutes and a text that is
// no number all give a single blank. Rounding comes before the split into hours and minutes:
// 1.9999 hours are 120 minutes, hence "2h " and not "1h 60m".
test.each([
  [undefined, '0m'],
  [0, '0m'],
  [Number.NaN, '0m'],
  ['0', ' '],
  [0.001, ' '],
  ['x', ' '],
  [7.5, '7h 30m'],
  ['8', '8h '],
  [0.75, ' 45m'],
  [-1.25, '-1h 15m'],
  [-0.5, '- 30m'],
  [1.9999, '2h '],
])('%s hours show as "%s"', (hours, text) => {
  expect(decimalHoursToTime(hours)).toBe(text)
})

test('accents go, other letters and blanks stay', () => {
  expect(removeDiacritics('Café Niño Søren')).toBe('Cafe Nino Søren')
})

test('a false or zero field is a field', () => {
  const list = [{ a: null }, { a: false }, { a: 0 }, null, {}]
  // The `null` entry of the list is dropped, while the empty object stays, since a missing field
  // counts like one that is `null`.
  expect(onlyNullOrUndefined<{ a?: unknown }>(list, 'a')).toEqual([{ a: null }, {}])
  expect(onlyNullOrUndefined(undefined, 'a' as never)).toBeUndefined()
})

// The text is cut by position alone, without a check of its length, so a half-typed number keeps
// its trailing slash. Blanks and slashes are taken out first, which lets a number that is already
// formatted pass through again.
test.each([
  [281234567840, '28/12345678/40'],
  ['2812', '28/12/'],
  ['28 12345678 40', '28/12345678/40'],
  ['', undefined],
])('social security number %s', (number, text) => {
  expect(socialSecurityNumberFormat(number)).toBe(text)
})

test('markup becomes text', () => {
  expect(htmlToText('<p>Salt &amp; <b>pepper</b></p>')).toBe('Salt & pepper')
  expect(htmlToText(undefined)).toBe('')
})

// Plain `endsWith` finds an empty suffix at the end of any text; here an empty text or suffix is
// no match.
test('nothing ends with nothing', () => {
  expect([endsWith('a.svg', '.svg'), endsWith('', '.svg'), endsWith('a', '')]).toEqual([true, false, false])
})

// The last five characters of the printed form stay. In a full account these are a blank and four
// digits; with one digit fewer the 5 of the group before shows too. "ES91" has nothing after its
// first four characters, so it is not repeated.
test.each([
  ['ES9121000418450200051332', 'ES91 **** **** **** **** 1332'],
  ['es91-2100 0418 4502 0005 133', 'ES91 **** **** **** ***5 133'],
  ['ES91', 'ES91'],
  [undefined, ''],
])('of the account %s shows "%s"', (account, shown) => {
  expect(hiddenIban(account)).toBe(shown)
})

// The query is compared with the text both without and with its accents, but keeps its own. That
// is why "josé" misses "Jose". An empty query finds every text, even an empty one, but not a
// missing one.
test.each([
  ['José', 'jose', true],
  ['José', 'josé', true],
  ['Jose', 'josé', false],
  ['', '', true],
  [undefined, '', false],
])('"%s" is found by "%s": %s', (text, query, isFound) => {
  expect(textMatches(text, query)).toBe(isFound)
})

test('names lose their accents, and an empty one is none', () => {
  expect([removeAccents('José Ñandú'), removeAccents('')]).toEqual(['Jose Nandu', undefined])
})

test('words begin with a capital, and their blanks stay', () => {
  // Splitting at single blanks turns the double one into an empty word, which stays empty and
  // brings both blanks back when the words are joined.
  expect(capitalizeWords('my  own documents')).toBe('My  Own Documents')
  expect(capitalizeWords('my documents', false)).toBe('My documents')
})
