/*
 * Checks the colour functions at their edges: rounding, clamping, short or overlong notations and
 * missing input.
 */
import { expect, test } from 'vitest'
import { ColorLuminance, contrastTextColor, darkenColor, hexToRgb } from './colors'

test.each([
  ['#F57C00', -0.2, '#c46300'],
  ['#F57C00', -0.1, '#dd7000'], // half a step is rounded upwards
  ['#F57C00', 0.4, '#ffae00'], // a channel stops at its maximum
  ['#abc', 0, '#aabbcc'],
  ['abcd', 0, '#aabbcc'],
  ['F57C00', undefined, '#f57c00'],
  ['#F57C00FF', 0, '#f57c00'],
])('%s shaded by %s is %s', (color, fraction, shaded) => {
  expect(ColorLuminance(color, fraction)).toBe(shaded)
})

// The two greys lie on either side of the limit of 0.5: #BCBCBC has a luminance of about 0.503,
// #BBBBBB about 0.497. A colour without digits gives NaN, which is not above the limit, so the
// light text stays.
test.each([
  ['#F57C00', '#ffffff'],
  ['#BCBCBC', '#1C242B'],
  ['#BBBBBB', '#ffffff'],
  ['FFFFFF', '#1C242B'],
  ['#', '#ffffff'],
])('the text on %s is %s', (color, text) => {
  expect(contrastTextColor(color)).toBe(text)
})

// White at half its lightness is 127.5 in each channel, rounded to 128, which is 80 in hex.
test.each([
  ['#F57C00', 0.2, '#c46300'],
  ['#FFFFFF', 0.5, '#808080'],
  // Light colours get closer to the pure hue, not merely multiplied.
  ['#ff8080', 0.2, '#ff3333'],
  [undefined, 0.2, '#000000'],
])('%s darkened by %s is %s', (color, amount, darker) => {
  expect(darkenColor(color, amount)).toBe(darker)
})

// `hexToRgb` is stricter than `ColorLuminance`, which widens #abc to #aabbcc and drops digits
// after the sixth.
test('only a colour of six digits has channels', () => {
  expect(hexToRgb('#F57C00')).toEqual({ r: 245, g: 124, b: 0 })
  expect(hexToRgb('#abc')).toBeNull()
  expect(hexToRgb('#F57C00FF')).toBeNull()
})
