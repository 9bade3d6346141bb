import { App } from '@capacitor/app'
import { Capacitor, type PluginListenerHandle } from '@capacitor/core'
import { scriptedOr } from './scriptedPhone'

export interface SignInBrowser {
  /**
   * Shows an identity provider's page in the phone's browser, where the user may be signed in already. Completes
   * with the address by which the provider calls the app back; with nothing when the user closes the browser.
   */
  visit(address: string, returnAddress: string): Promise<string | undefined>
}

/** Android tells of the closed browser about when it hands over the address, in either order. */
const addressMayFollow = 1000

/** Absent in a plain browser: nothing would bring the user back into the app. */
export const signInBrowser = scriptedOr<SignInBrowser | undefined>(
  'signInBrowser',
  Capacitor.isNativePlatform()
    ? {
        async visit(address, returnAddress) {
          const { Browser } = await import('@capacitor/browser')
          const listeners: PluginListenerHandle[] = []
          try {
            return await new Promise<string | undefined>((resolve, reject) => {
              const open = async () => {
                listeners.push(
                  await App.addListener('appUrlOpen', ({ url }) => {
                    if (url.startsWith(returnAddress)) resolve(url)
                  }),
                  await Browser.addListener('browserFinished', () => {
                    setTimeout(() => resolve(undefined), addressMayFollow)
                  }),
                )
                await Browser.open({ url: address })
              }
              open().catch(reject)
            })
          } finally {
            for (const listener of listeners) void listener.remove()
            // Android closes it by itself and knows no such call.
            Browser.close().catch(() => {})
          }
        },
      }
    : undefined,
)
