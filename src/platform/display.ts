import { Capacitor } from '@capacitor/core'
import { scriptedOr } from './scriptedPhone'

export interface Display {
  /** From 0 to 1; on Android -1 while the app has not changed it. */
  brightness(): Promise<number>
  /** From 0 to 1; -1 hands it back to the system. */
  setBrightness(value: number): Promise<void>
  keepAwake(awake: boolean): Promise<void>
}

const brightnessPlugin = () => import('@capacitor-community/screen-brightness')

/** Absent in a plain browser. */
export const display = scriptedOr<Display | undefined>(
  'display',
  Capacitor.isNativePlatform()
    ? {
        async brightness() {
          const { ScreenBrightness } = await brightnessPlugin()
          return (await ScreenBrightness.getBrightness()).brightness
        },
        async setBrightness(brightness) {
          // iOS has one brightness for the whole phone and knows no way back to an earlier one.
          if (brightness < 0 && Capacitor.getPlatform() === 'ios') return
          const { ScreenBrightness } = await brightnessPlugin()
          await ScreenBrightness.setBrightness({ brightness })
        },
        async keepAwake(awake) {
          const { KeepAwake } = await import('@capacitor-community/keep-awake')
          await (awake ? KeepAwake.keepAwake() : KeepAwake.allowSleep())
        },
      }
    : undefined,
)
