import { Capacitor } from '@capacitor/core'
import { scriptedOr } from './scriptedPhone'

export interface WebViewFacility {
  /** A local file path or a backend address in the form that this web view can load. */
  toLocalAddress(address: string): string
  /** On iOS, hands the native cookies to the web view. */
  syncCookies?(): void
}

export const webView = scriptedOr<WebViewFacility>('webView', {
  toLocalAddress: (address) => Capacitor.convertFileSrc(address),
})
