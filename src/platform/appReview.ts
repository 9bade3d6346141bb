import { Capacitor } from '@capacitor/core'
import { scriptedOr } from './scriptedPhone'

/** The store's own question for a rating, which the phone shows when it sees fit. Absent in a plain browser. */
export const askForReview = scriptedOr<(() => Promise<void>) | undefined>(
  'askForReview',
  Capacitor.isNativePlatform()
    ? async () => {
        const { InAppReview } = await import('@capacitor-community/in-app-review')
        await InAppReview.requestReview()
      }
    : undefined,
)
