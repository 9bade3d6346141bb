import { onIonViewWillEnter } from '@ionic/vue'
import { onScopeDispose, ref } from 'vue'
import { scopeEvents } from '@/core/rootScope'
import { showErrorToast } from '../messages/toasts'

/**
 * Loads what a screen shows at each entry, and again when the session has been loaded anew. Only the newest load
 * may `apply` what it found; after a failure the screen keeps what it had.
 */
export function whenShown<Loaded>(load: () => Promise<Loaded>, apply?: (loaded: Loaded) => void) {
  /** Nothing has arrived yet, so an empty list says nothing. */
  const isWaiting = ref(true)
  let newest = 0

  async function refresh(): Promise<void> {
    const own = ++newest
    try {
      const loaded = await load()
      if (own === newest) apply?.(loaded)
    } catch (error) {
      console.log('What the screen shows could not be loaded', error)
      if (own === newest) showErrorToast()
    } finally {
      if (own === newest) isWaiting.value = false
    }
  }

  onIonViewWillEnter(refresh)
  onScopeDispose(scopeEvents.on('scroll.refreshComplete', refresh))
  return { isWaiting }
}
