import { Browser } from '@capacitor/browser'
import { Capacitor } from '@capacitor/core'
import { scriptedOr } from './scriptedPhone'

/** Shows a page over the app; closing it leads back to where the user was. */
export const openPage = scriptedOr('openPage', (url: string): void => {
  Browser.open({ url }).catch((error) => console.error('The page could not be opened', error))
})

/** On a phone a page opened in the web view would take the app's place; calls and mails go to the phone. */
export function openWindowsInApp(): void {
  if (!Capacitor.isNativePlatform()) return
  window.open = (url) => {
    if (/^https?:/.test(String(url))) openPage(String(url))
    else if (url) location.href = String(url)
    return null
  }
}
