import { device } from '@/platform/device'
import { webView } from '@/platform/webView'
import { settings } from './settings'

let baseUrl: string = settings.productionBaseUrl
/** Known once the phone has told about itself; nothing in a browser. */
let osVersion: string | undefined

export const getBaseUrl = (): string => baseUrl

export function setOsVersion(version: string): void {
  osVersion = version
}

/** Below iOS 13 the web view has no local proxy. A version that cannot be read counts as a newer one. */
export const isIOSWithoutProxy = (): boolean =>
  device.platform === 'ios' && osVersion !== undefined && versionCompare(osVersion, '13.0') < 0

/** Chooses how the backend is reached; always from its real address, so that choosing twice does no harm. */
export function reachBackendThroughProxy(throughProxy: boolean): void {
  baseUrl = throughProxy ? webView.toLocalAddress(settings.productionBaseUrl) : settings.productionBaseUrl
}

/** Where the resources live. */
export function httpEndpoint(): string {
  if (isIOSWithoutProxy()) baseUrl = settings.productionBaseUrl
  return `${baseUrl}/api`
}

/** The same for native file transfers, which do not pass through the web view. */
export const httpEndpointNativeFileDownload = (): string => `${settings.productionBaseUrl}/api`

interface VersionCompareOptions {
  lexicographical?: boolean
  zeroExtend?: boolean
}

/** -1, 0 or 1 as the first version is lower, equal or higher; NaN when either is no version. */
export function versionCompare(first: string, second: string, options: VersionCompareOptions = {}): number {
  const partRule = options.lexicographical ? /^\d+[A-Za-z]*$/ : /^\d+$/
  const versions = [first.split('.'), second.split('.')]
  if (!versions.flat().every((part) => partRule.test(part))) return Number.NaN
  if (options.zeroExtend) {
    const length = Math.max(versions[0].length, versions[1].length)
    for (const parts of versions) while (parts.length < length) parts.push('0')
  }
  const [a, b] = versions.map((parts) => (options.lexicographical ? parts : parts.map(Number)))
  for (let i = 0; i < a.length; i++) {
    if (i >= b.length) return 1
    if (a[i] !== b[i]) return a[i] > b[i] ? 1 : -1
  }
  return b.length > a.length ? -1 : 0
}
