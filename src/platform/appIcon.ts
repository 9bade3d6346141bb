import { Capacitor } from '@capacitor/core'
import { scriptedOr } from './scriptedPhone'

export interface AppIconFacility {
  isSupported(): Promise<boolean>
  /** To one of the icons that were built in, or back to the app's own. iOS tells the user about it. */
  change(name: string | undefined): Promise<void>
}

const plugin = () => import('@capacitor-community/app-icon')

/** Only iOS can change an app's icon while it runs. */
export const appIcon = scriptedOr<AppIconFacility | undefined>(
  'appIcon',
  Capacitor.getPlatform() === 'ios'
    ? {
        isSupported: async () => (await (await plugin()).AppIcon.isSupported()).value,
        async change(name) {
          const { AppIcon } = await plugin()
          if (name) await AppIcon.change({ name, suppressNotification: false })
          else await AppIcon.reset({ suppressNotification: false })
        },
      }
    : undefined,
)
