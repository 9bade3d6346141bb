import { onIonViewWillEnter, onIonViewWillLeave } from '@ionic/vue'
import { onScopeDispose, ref } from 'vue'
import { eventBus } from '@/core/eventBus'
import { showErrorToast } from '../messages/toasts'

/**
 * Loads what a screen shows at each entry, and again when the session has been loaded anew meanwhile. Only the newest
 * load may `apply` what it found; after a failure the screen keeps what it had.
 */
export function whenShown<Loaded>(load: () => Promise<Loaded>, apply?: (loaded: Loaded) => void) {
  /** Nothing has arrived yet, so an empty list says nothing. */
  const isWaiting = ref(true)
  let isShown = false
  let newest = 0

  async function refresh(): Promise<void> {
    const own = ++newest
    try {
      const loaded = await load()
      if (own === newest) apply?.(loaded)
    } catch (error) {
      console.log('What the screen shows could not be loaded', error)
      if (own === newest && isShown) showErrorToast()
    } finally {
      if (own === newest) isWaiting.value = false
    }
  }

  onIonViewWillEnter(() => {
    isShown = true
    void refresh()
  })
  onIonViewWillLeave(() => (isShown = false))
  onScopeDispose(eventBus.on('scroll.refreshComplete', () => isShown && refresh()))
  return { isWaiting, refresh }
}
