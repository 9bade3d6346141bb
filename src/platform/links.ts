import { App } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import { scriptedOr } from './scriptedPhone'

/** An address outside the app by which somebody wants to come to a place inside it. */
export interface Link {
  path: string
  args: Record<string, string>
}

/** "scheme://place" and "https://host/place" name the same place. */
export function readLink(address: string): Link {
  const { protocol, host, pathname, searchParams } = new URL(address)
  const path = protocol.startsWith('http') ? pathname : `/${host}${pathname}`
  return { path: path.replace(/\/$/, ''), args: Object.fromEntries(searchParams) }
}

/** In a browser the page itself was opened with the link. It is taken out of the address, to be followed only once. */
function takePageLink(): Link | undefined {
  if (!globalThis.location || Capacitor.isNativePlatform()) return undefined
  const link = readLink(location.href)
  if (!link.path.endsWith('-redirection')) return undefined
  history.replaceState(null, '', '/')
  return link
}
const pageLink = takePageLink()

/** Links as they arrive, also the one that opened the app. */
export const onLink = scriptedOr('onLink', (listener: (link: Link) => void): void => {
  if (Capacitor.isNativePlatform()) void App.addListener('appUrlOpen', ({ url }) => listener(readLink(url)))
  else if (pageLink) listener(pageLink)
})
