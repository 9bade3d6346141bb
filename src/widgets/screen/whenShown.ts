import { IonRouterOutlet, onIonViewWillEnter, onIonViewWillLeave } from '@ionic/vue'
import { getCurrentInstance, onScopeDispose, ref } from 'vue'
import { eventBus } from '@/core/eventBus'
import { phoneEvents } from '@/platform/phoneEvents'
import { showErrorToast } from '../messages/toasts'

/** Ionic tells only the route's own component when it is entered and left, and none that it shows. */
function screenAround(view: ReturnType<typeof getCurrentInstance>) {
  let screen = view
  while (screen && screen.parent?.type !== IonRouterOutlet) screen = screen.parent
  return screen
}

/**
 * Loads what a screen shows at each entry, and again when the session has been loaded anew meanwhile or the connection
 * returns. Only the newest load may `apply` what it found; after a failure the screen keeps what it had. `isKnown` says
 * that an earlier visit has left something to show.
 *
 * `<ContentWaiting v-if="isWaiting" :has-failed="hasFailed" @retry="refresh" />` stands in until there is something.
 */
export function whenShown<Loaded>(
  load: () => Promise<Loaded>,
  apply?: (loaded: Loaded) => void,
  isKnown = false,
) {
  /** Nothing has arrived yet, so an empty list says nothing. */
  const isWaiting = ref(!isKnown)
  /** And nothing will, unless it is asked for again. */
  const hasFailed = ref(false)
  const view = getCurrentInstance()
  const screen = screenAround(view)
  let isShown = false
  let isLoading = false
  let newest = 0

  async function refresh(): Promise<void> {
    const own = ++newest
    isLoading = true
    hasFailed.value = false
    try {
      const loaded = await load()
      if (own !== newest) return
      apply?.(loaded)
      isWaiting.value = false
    } catch (error) {
      console.log('What the screen shows could not be loaded', error)
      if (own !== newest) return
      if (isWaiting.value) hasFailed.value = true
      else if (isShown) showErrorToast()
    } finally {
      if (own === newest) isLoading = false
    }
  }

  const refreshIfShown = () => void (isShown && refresh())

  function enter() {
    isShown = true
    // A view inside the screen has started by itself.
    if (!isWaiting.value || !isLoading) void refresh()
  }

  if (screen) {
    onIonViewWillEnter(enter, screen)
    onIonViewWillLeave(() => (isShown = false), screen)
  }
  if (screen !== view) enter()
  const stops = [
    eventBus.on('scroll.refreshComplete', refreshIfShown),
    phoneEvents.on('online', refreshIfShown),
  ]
  onScopeDispose(() => {
    isShown = false
    stops.forEach((stop) => stop())
  })
  return { isWaiting, hasFailed, refresh }
}
