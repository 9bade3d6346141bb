// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest'
import { applyCompanyTheme, applyThemeColor, startTheme, theme } from './theme'
import {
  customButtonStyle,
  customHeaderStyle,
  customLinkStyle,
  customLogo,
  customRadioBackground,
  tabsColor,
} from './themeStyles'

/**
 * `applyCompanyTheme` decides whether the colour is a custom one but leaves `APP_COLOR` alone, so
 * both have to be set for the style builders to agree.
 */
const useColor = (color?: string) => {
  theme.APP_COLOR = color ?? '#F57C00'
  applyCompanyTheme({ _id: 'c1', parametrization: { color } })
}
const rootStyle = (name: string) => document.documentElement.style.getPropertyValue(name)

// Only the storage is emptied. The `theme` object and the styles of the root element live on from
// test to test, so each test sets what it reads.
beforeEach(() => localStorage.clear())

// The lower-case "#f57c00" counts as the default, because the comparison ignores case, and gives
// the same row as no colour at all. The button of a custom colour is a tenth darker: 3F is 63, and
// nine tenths of it round to 57, which is 39.
test.each([
  // company colour, header and its text, button and its text, text on white
  [undefined, '#F57C00', '#FFFFFF', '#F57C00', '#FFFFFF', '#F57C00'],
  ['#f57c00', '#F57C00', '#FFFFFF', '#F57C00', '#FFFFFF', '#F57C00'],
  ['#3F51B5', '#3F51B5', '#ffffff', '#3949a3', '#ffffff', '#3F51B5'],
  ['#FFEB3B', '#FFEB3B', '#1C242B', '#e6d435', '#1C242B', '#1C242B'],
])('a company of colour %s', (color, header, headerText, button, buttonText, onWhite) => {
  useColor(color)
  expect(customHeaderStyle()).toEqual({ 'background-color': header, color: headerText })
  expect(customButtonStyle()).toEqual({ 'background-color': button, color: buttonText })
  expect(tabsColor()).toBe(onWhite)
  expect(customLinkStyle()).toEqual({ color: onWhite })
})

test('the header has a border only on request', () => {
  useColor()
  // Four fifths of the header's colour: F5 is 245 and becomes 196, or c4.
  expect(customHeaderStyle(true)['border-bottom']).toBe('1px solid #c46300')
  expect(customHeaderStyle(false)).not.toHaveProperty('border-bottom')
})

test('a chosen option stays readable on a light colour', () => {
  useColor('#FFEB3B')
  expect(customRadioBackground(true)).toMatchObject({ 'background-color': '#FFEB3B', color: '#1C242B' })
  expect(customRadioBackground(false)).toBeUndefined()
})

// `startTheme` takes the stored colour into `APP_COLOR` but does not touch `isCustomColor`. The
// flag is reset by hand, since the yellow of the test before left it true.
test('before the first session load the logo is the company’s, the colours are not', () => {
  localStorage.setItem('quorvelin-company_color', '"#3F51B5"')
  theme.isCustomColor = false
  startTheme()
  expect(customLogo()).toBe(true)
  expect(customHeaderStyle()['background-color']).toBe('#F57C00')
})

// All three properties are written on every call, also for a company without a colour, and so
// replace the earlier ones.
test('the page keeps nothing of the company that was active before', () => {
  useColor('#FFEB3B')
  expect(rootStyle('--bg-color')).toBe('#FFEB3B')
  useColor()
  expect(rootStyle('--bg-color')).toBe('#F57C00')
  expect(rootStyle('--text-color')).toBe('#ffffff')
  expect(rootStyle('--bd-color')).toBe('#000000')
})

// The toolbar keeps the yellow, while the primary colour has to be readable on white and falls
// back to the dark text. Its contrast is worked out from that dark colour, hence white.
test('Ionic’s components use the colour, or a dark one where it could not be read', () => {
  applyThemeColor('#3F51B5')
  expect(rootStyle('--ion-color-primary')).toBe('#3F51B5')
  expect(rootStyle('--ion-color-primary-rgb')).toBe('63,81,181')
  applyThemeColor('#FFEB3B')
  expect(rootStyle('--ion-toolbar-background')).toBe('#FFEB3B')
  expect(rootStyle('--ion-color-primary')).toBe('#1C242B')
  expect(rootStyle('--ion-color-primary-contrast')).toBe('#ffffff')
})
