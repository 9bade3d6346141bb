import { Haptics } from '@capacitor/haptics'
import { scriptedOr } from './scriptedPhone'

/** A phone that cannot or may not vibrate stays still. */
export const vibrate = scriptedOr('vibrate', (milliseconds: number): void => {
  Haptics.vibrate({ duration: milliseconds }).catch(() => {})
})
