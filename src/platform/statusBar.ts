import { Capacitor } from '@capacitor/core'
import { StatusBar, Style } from '@capacitor/status-bar'
import { scriptedOr } from './scriptedPhone'

export interface StatusBarFacility {
  setBackground(color: string): void
  /** Whether the clock and the icons are drawn in white. */
  setLightText(light: boolean): void
}

/** Absent in a plain browser. */
export const statusBar = scriptedOr<StatusBarFacility | undefined>(
  'statusBar',
  Capacitor.isPluginAvailable('StatusBar')
    ? {
        setBackground: (color) => void StatusBar.setBackgroundColor({ color }).catch(() => {}),
        setLightText: (light) =>
          void StatusBar.setStyle({ style: light ? Style.Dark : Style.Light }).catch(() => {}),
      }
    : undefined,
)
