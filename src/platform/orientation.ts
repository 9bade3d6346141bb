import { Capacitor } from '@capacitor/core'
import { ScreenOrientation } from '@capacitor/screen-orientation'
import { scriptedOr } from './scriptedPhone'

/** Absent in a plain browser, whose window has the shape that the user gives it. */
export const lockPortrait = scriptedOr<(() => void) | undefined>(
  'lockPortrait',
  Capacitor.isNativePlatform()
    ? () => void ScreenOrientation.lock({ orientation: 'portrait' }).catch(() => {})
    : undefined,
)
