import { Capacitor } from '@capacitor/core'
import { Keyboard } from '@capacitor/keyboard'
import { scriptedOr } from './scriptedPhone'

export interface KeyboardFacility {
  /** The bar over the keyboard with "previous", "next" and "done". */
  showAccessoryBar(visible: boolean): void
  /** Whether the keyboard may scroll the whole page when it opens. */
  allowScroll(allowed: boolean): void
}

/** Only iOS has these settings. */
export const keyboard = scriptedOr<KeyboardFacility | undefined>(
  'keyboard',
  Capacitor.getPlatform() === 'ios'
    ? {
        showAccessoryBar: (isVisible) => void Keyboard.setAccessoryBarVisible({ isVisible }).catch(() => {}),
        allowScroll: (allowed) => void Keyboard.setScroll({ isDisabled: !allowed }).catch(() => {}),
      }
    : undefined,
)
