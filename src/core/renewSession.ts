import { eventBus } from './eventBus'
import { rootScope } from './rootScope'

/** The layout loads the session anew, and tells the user when that fails. It has ended when this completes. */
export async function renewSession(): Promise<void> {
  eventBus.emit('doRefreshTabsCtrl')
  // Published while the event is being delivered.
  await rootScope.loadDataPromise?.catch(() => {})
}
