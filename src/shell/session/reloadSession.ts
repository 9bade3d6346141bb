import { rootScope } from '@/core/rootScope'
import { LoadDataService } from './LoadDataService'

/** A full load that the screens can wait on; a failed one stays published, so that they learn of it. */
export async function reloadSession(): Promise<void> {
  const load = LoadDataService.load()
  rootScope.loadDataPromise = load
  await load
  if (rootScope.loadDataPromise === load) delete rootScope.loadDataPromise
}
