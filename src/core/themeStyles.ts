import { ColorLuminance, contrastTextColor, defaultColor, hexToRgb } from './colors'
import { persistentStorage } from './persistentStorage'
import { readableColor, theme } from './theme'

/** What a template binds to `:style`. */
export type Style = Record<string, string>

const color = () => (theme.isCustomColor ? theme.APP_COLOR : defaultColor)
const text = () => (theme.isCustomColor ? contrastTextColor(theme.APP_COLOR) : '#FFFFFF')
const buttonColor = () => (theme.isCustomColor ? ColorLuminance(theme.APP_COLOR, -0.1) : defaultColor)
const line = (fraction = -0.2) => `1px solid ${ColorLuminance(color(), fraction)}`

// Colours

/** For texts and icons in the theme colour on a light ground. */
export const tabsColor = () => (theme.isCustomColor ? readableColor(theme.APP_COLOR) : defaultColor)
export const accentColor = () => ColorLuminance(color(), 0.4)
export const iconColor = () => '#ffffff'

/** Whether the company's own logo goes with the colour of the last session. */
export function customLogo(): boolean {
  // The setting is not reactive; it changes together with the theme.
  void theme.APP_COLOR
  const stored = persistentStorage.get('company_color')
  return Boolean(stored) && stored?.toUpperCase() !== defaultColor
}

// Bars, chips and avatars

export const customHeaderStyle = (border?: boolean): Style => ({
  ...customChipStyle(),
  ...(border && { 'border-bottom': line() }),
})
export const customChipStyle = (): Style => ({ 'background-color': color(), color: text() })
export const customChipStyleSecondary = (): Style => ({
  'background-color': 'transparent',
  border: line(-0.1),
  color: '#444444',
})
export const customAvatarBackgroundColor = (): Style => ({ 'background-color': color() })
export const customBorderColor = (): Style => ({ 'border-color': ColorLuminance(color(), -0.2) })

// Rows that stand out in a list

export const customMainQuorveRow = (): Style => ({ ...customChipStyle(), border: line() })
export const customMainQuorveRowLeft = (): Style => ({ 'border-right': line(), color: text() })
export const customMainQuorveRowLeftFirst = (): Style => ({ 'border-bottom': line(), color: text() })
export const customMainQuorveRowLabel = (): Style => ({ color: text() })

// Links, tabs and buttons

export const customLinkStyle = (): Style => ({ color: tabsColor() })
export const customTabSyle = (): Style => ({ color: color() })
export const customButtonStyle = (): Style => ({
  'background-color': buttonColor(),
  color: theme.isCustomColor ? contrastTextColor(buttonColor()) : '#FFFFFF',
})

// What looks different while it is chosen

export const customSegmentSelectedStyle = (selected?: boolean): Style => ({
  'background-color': ColorLuminance(color(), selected ? -0.1 : 0),
  color: text(),
  ...(selected && { 'font-weight': 'bold' }),
})
/** The same for Ionic's segment buttons, which take their text's colour from variables and draw a mark of their own. */
export const customIonSegmentSelectedStyle = (selected?: boolean): Style => ({
  ...customSegmentSelectedStyle(selected),
  '--color': text(),
  '--color-checked': text(),
  '--indicator-color': 'transparent',
  '--indicator-box-shadow': 'none',
})
export const customSwitchStyle = (on?: boolean): Style =>
  on
    ? { 'border-color': buttonColor(), 'background-color': buttonColor(), color: text() }
    : { 'border-color': buttonColor(), color: tabsColor() }

export function customFilterSelection(active?: boolean): Style | undefined {
  if (!active) return undefined
  const { r, g, b } = hexToRgb(color()) ?? { r: 0, g: 0, b: 0 }
  return { ...customChipStyle(), 'box-shadow': `0px 0px 38px rgba(${r},${g},${b}, 0.3)` }
}
export const customColor = (active?: boolean): Style | undefined =>
  active ? { color: theme.isCustomColor ? text() : defaultColor } : undefined
export const customBackgroundColor = (active?: boolean): Style | undefined =>
  active ? { 'background-color': color() } : undefined
export const customRadioBackground = (selected?: boolean): Style | undefined =>
  selected ? { ...customChipStyle(), 'font-weight': 'bold' } : undefined
