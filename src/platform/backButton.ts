import { App } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'

const hasBackButton = Capacitor.getPlatform() === 'android'

// Without anybody listening, the plug-in would walk through the history of the web view by itself. Its event reaches
// the app by way of Ionic, which first closes what lies over the screen.
if (hasBackButton) void App.addListener('backButton', () => {})

/** What Android does where no way leads further back; the session stays open. */
export const leaveApp = (): void => {
  if (hasBackButton) void App.minimizeApp()
}
