import { screenAt } from './navigation'

/**
 * What a link may lead to: another screen, a web page, or a program of the phone. Addresses come from records that many
 * people write, and the files they attach lie below the app's own address, where a script could read the session.
 */
export function linkTarget({ href, protocol, origin }: HTMLAnchorElement) {
  const [page, screen] = href.split('#')
  if (screen !== undefined && page === location.href.split('#')[0]) return screenAt(screen) && 'screen'
  if (['http:', 'https:'].includes(protocol)) return origin === location.origin ? undefined : 'page'
  return ['mailto:', 'tel:', 'sms:'].includes(protocol) ? 'phone' : undefined
}
