import { showLoading } from '@/core/loadingOverlay'
import { persistentStorage } from '@/core/persistentStorage'
import { rootScope } from '@/core/rootScope'
import { focusedElement } from '@/platform/focus'
import { LoadDataService } from './LoadDataService'

let running: { companyID: string | null; since: number; load: Promise<void> } | undefined

/** A load that takes longer may never end, as when the phone has slept meanwhile. */
const longestWait = 10_000

/** A full load that the screens can wait on; a failed one stays published, so that they learn of it. */
export async function reloadSession(): Promise<void> {
  const load = LoadDataService.load()
  rootScope.loadDataPromise = load
  const own = (running = { companyID: persistentStorage.get('companyID'), since: Date.now(), load })
  try {
    await load
    if (rootScope.loadDataPromise === load) delete rootScope.loadDataPromise
  } finally {
    if (running === own) running = undefined
  }
}

/** For whoever needs the session but can do with the load that is already on its way. The user is shown to wait. */
export function sessionLoaded(): Promise<void> {
  if (running?.companyID === persistentStorage.get('companyID') && Date.now() - running.since < longestWait) {
    return running.load
  }
  // The load hides it, so that each has to show it once. From whoever is typing it would take the field.
  if (!focusedElement()?.matches('input, textarea')) showLoading()
  return reloadSession()
}
