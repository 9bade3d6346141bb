import { isIOSWithoutProxy, reachBackendThroughProxy, setOsVersion } from '@/core/backendAddress'
import { backUpSettings, persistentStorage } from '@/core/persistentStorage'
import { isIOS, type DeviceInfo } from '@/platform/device'

/**
 * iOS reaches the backend through the web view's own proxy, which newer versions have. A phone that signed in
 * without it stays without.
 */
function needsProxy({ isVirtual }: DeviceInfo): boolean {
  return isVirtual || persistentStorage.get('useLocalProxy') === true || !persistentStorage.get('companyID')
}

/** Called with the settings restored, for it changes them and backs them up. */
export function chooseBackendRoute(info: DeviceInfo): void {
  setOsVersion(info.version)
  if (info.platform === 'ios' && (isIOSWithoutProxy() || needsProxy(info))) takeBestRoute()
}

/** The backend has rejected a session: its cookie may have been lost on a way without the proxy. */
export function correctBackendRoute(): void {
  if (isIOS()) takeBestRoute()
}

function takeBestRoute(): void {
  const throughProxy = !isIOSWithoutProxy()
  reachBackendThroughProxy(throughProxy)
  if (persistentStorage.get('useLocalProxy') === throughProxy) return
  persistentStorage.set('useLocalProxy', throughProxy)
  void backUpSettings()
}
