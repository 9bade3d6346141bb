import { Capacitor } from '@capacitor/core'
import { scriptedOr } from './scriptedPhone'

/** The page of the phone's settings on which the user lets the app know where he is. */
export const openPositionSettings = scriptedOr('openPositionSettings', async (): Promise<void> => {
  if (!Capacitor.isNativePlatform()) return
  const { AndroidSettings, IOSSettings, NativeSettings } = await import('capacitor-native-settings')
  await NativeSettings.open({
    optionAndroid: AndroidSettings.ApplicationDetails,
    optionIOS: IOSSettings.App,
  })
})
