import { onIonViewDidEnter, onIonViewWillLeave } from '@ionic/vue'
import { onUnmounted, ref } from 'vue'
import { isClockingModuleEnabled } from '@/core/AccessHelpers'
import { eventBus } from '@/core/eventBus'
import { go, screenState, stateReloads } from '@/core/navigation'
import { rootScope } from '@/core/rootScope'
import { sessionSignal } from '@/core/sessionSpan'
import { phoneEvents } from '@/platform/phoneEvents'
import { reloadSession } from './session/reloadSession'

/** How long a load may take before the user is offered to start it again. */
const patience = 9000

export function LoadingDataCtrl() {
  const showLoadDataButton = ref(false)
  const isLoading = ref(false)
  /** Key of the text that tells why the last load failed. */
  const problem = ref('')

  let attempts = 0
  async function loadData() {
    const attempt = ++attempts
    const session = sessionSignal()
    // Whichever load ends first opens the first screen, once: also that of a tapped notification.
    stopListening()
    stopListening = eventBus.on('finishedLoadData', openFirstScreen)
    isLoading.value = true
    problem.value = ''
    try {
      await reloadSession()
      eventBus.emit('finishedLoadData')
    } catch (failure) {
      // A link that signs somebody in ends the load under way, and starts the next.
      if (attempt === attempts && !session.aborted) offerToTryAgain(failure)
    }
  }

  function offerToTryAgain(failure: unknown) {
    console.warn('The session could not be loaded', failure)
    isLoading.value = false
    problem.value = navigator.onLine ? 'toasts.error_try_again' : 'common.no-connection'
    showLoadDataButton.value = true
  }

  let stopListening = () => {}
  function openFirstScreen() {
    stopListening()
    const clocks = rootScope.company?.parametrization.clocking_only || isClockingModuleEnabled()
    go(screenState(clocks ? 'clocking' : 'inbox'), {}, { root: true, reload: true }).catch(offerToTryAgain)
  }

  const timer = setTimeout(() => (showLoadDataButton.value = true), patience)
  const stops = [
    phoneEvents.on('resume', () => {
      if (!rootScope.no_reload) showLoadDataButton.value = true
    }),
    stateReloads.on('loadingData', loadData),
    () => clearTimeout(timer),
    () => stopListening(),
  ]
  onIonViewDidEnter(loadData)
  onIonViewWillLeave(() => clearTimeout(timer))
  onUnmounted(() => stops.forEach((stop) => stop()))

  return { showLoadDataButton, isLoading, problem, loadData }
}
