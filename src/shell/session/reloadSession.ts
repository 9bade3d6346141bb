import { persistentStorage } from '@/core/persistentStorage'
import { rootScope } from '@/core/rootScope'
import { LoadDataService } from './LoadDataService'

let running: { companyID: string | null; load: Promise<void> } | undefined

/** A full load that the screens can wait on; a failed one stays published, so that they learn of it. */
export async function reloadSession(): Promise<void> {
  const load = LoadDataService.load()
  rootScope.loadDataPromise = load
  const own = (running = { companyID: persistentStorage.get('companyID'), load })
  try {
    await load
    if (rootScope.loadDataPromise === load) delete rootScope.loadDataPromise
  } finally {
    if (running === own) running = undefined
  }
}

/** For whoever needs the session but can do with the load that is already on its way. */
export const sessionLoaded = (): Promise<void> =>
  running?.companyID === persistentStorage.get('companyID') ? running.load : reloadSession()
