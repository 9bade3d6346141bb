import { shallowReactive } from 'vue'
import { isAndroid, isIOS } from '@/platform/device'
import { statusBar } from '@/platform/statusBar'
import {
  ColorLuminance,
  contrastColor,
  contrastTextColor,
  darkenColor,
  darkText,
  defaultColor,
  hexToRgb,
  lightText,
} from './colors'
import { persistentStorage } from './persistentStorage'
import { rootScope } from './rootScope'
import type { Company } from './types'

/** The colours in force. Templates that use a style builder follow any change. */
export const theme = shallowReactive({
  APP_COLOR: defaultColor,
  /** Whether the active company has a colour of its own; until a company is known, the default shows. */
  isCustomColor: false,
})

/** The colour, or the dark text where the colour is too light to be read on white. */
export const readableColor = (color: string) => contrastColor(color, color, darkText)

function setRootStyle(properties: Record<string, string>): void {
  for (const [name, value] of Object.entries(properties)) {
    document.documentElement.style.setProperty(name, value)
  }
}

const channels = (color: string) => Object.values(hexToRgb(color) ?? {}).join(',')

/** Takes up the look that the last session left, before the first screen shows. */
export function startTheme(): void {
  theme.APP_COLOR = persistentStorage.get('company_color') ?? defaultColor
  rootScope.customCompanyLogoPath = persistentStorage.get('customCompanyLogoPath') ?? undefined
  applyThemeColor(theme.APP_COLOR)
  applyStatusBarColor(theme.APP_COLOR)
}

/** The company decides whether its colour or the default one is used, and the frame of the page. */
export function applyCompanyTheme(company: Company | undefined): void {
  const color = company?.parametrization?.color
  theme.isCustomColor = Boolean(color) && color?.toUpperCase() !== defaultColor
  const shown = color || defaultColor
  applyStatusBarColor(shown)
  setRootStyle({
    '--text-color': contrastTextColor(shown),
    '--bg-color': shown,
    '--bd-color': darkenColor(color, theme.isCustomColor ? 0.05 : 0.2),
  })
}

/** Colours Ionic's own components. */
export function applyThemeColor(color: string): void {
  console.log('setting color to', color)
  const text = contrastTextColor(color)
  const primary = readableColor(color)
  const primaryText = contrastTextColor(primary)
  if (statusBar) {
    statusBar.setLightText(true)
    if (isAndroid()) {
      const stored = persistentStorage.get('company_color')
      statusBar.setBackground(stored ? ColorLuminance(stored, -0.2) : '#c66401')
    }
  }
  setRootStyle({
    '--ion-color-primary': primary,
    '--ion-color-primary-rgb': channels(primary),
    '--ion-color-primary-contrast': primaryText,
    '--ion-color-primary-contrast-rgb': channels(primaryText),
    '--ion-color-primary-shade': ColorLuminance(primary, -0.2),
    '--ion-color-primary-tint': ColorLuminance(primary, 0.2),
    '--ion-toolbar-background': color,
    '--ion-toolbar-color': text,
    '--ion-toolbar-segment-color': text,
    // On iOS the selected segment lies on a white plate.
    '--ion-toolbar-segment-color-checked': isIOS() ? primary : text,
  })
}

/** iOS takes a change of the bar only once the screen has settled, hence the delays. */
export function applyStatusBarColor(color: string): void {
  if (!statusBar) return
  const bar = statusBar
  if (isAndroid()) bar.setBackground(ColorLuminance(color, -0.2))
  if (isIOS()) setTimeout(() => bar.setBackground(color), 200)
  setTimeout(() => bar.setLightText(contrastTextColor(color) === lightText), 500)
}
