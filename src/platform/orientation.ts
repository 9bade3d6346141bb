import { Capacitor } from '@capacitor/core'
import { ScreenOrientation } from '@capacitor/screen-orientation'
import { scriptedOr } from './scriptedPhone'

const locking = (name: string, orientation: 'portrait' | 'landscape-primary') =>
  scriptedOr<(() => void) | undefined>(
    name,
    Capacitor.isNativePlatform()
      ? () => void ScreenOrientation.lock({ orientation }).catch(() => {})
      : undefined,
  )

/** Absent in a plain browser, whose window has the shape that the user gives it. */
export const lockPortrait = locking('lockPortrait', 'portrait')
/** For as long as something needs the long side of the phone; the app itself stands upright. */
export const lockLandscape = locking('lockLandscape', 'landscape-primary')
