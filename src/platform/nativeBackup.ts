import { Capacitor } from '@capacitor/core'
import { Preferences } from '@capacitor/preferences'
import { scriptedOr } from './scriptedPhone'

/**
 * The phone may wipe the web view's storage when it runs short of space; what the app needs to know the user
 * again is therefore also kept outside of it.
 */
export interface NativeBackup {
  save(name: string): Promise<void>
  load(name: string): Promise<void>
}

export const nativeBackup = scriptedOr<NativeBackup | undefined>(
  'nativeBackup',
  Capacitor.isNativePlatform()
    ? {
        async save(name) {
          await Preferences.set({ key: name, value: JSON.stringify({ ...localStorage }) })
        },
        async load(name) {
          const { value } = await Preferences.get({ key: name })
          if (!value) return
          for (const [key, text] of Object.entries(JSON.parse(value) as Record<string, string>)) {
            localStorage.setItem(key, text)
          }
        },
      }
    : undefined,
)
