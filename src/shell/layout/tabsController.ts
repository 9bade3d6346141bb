import { onMounted, onUnmounted, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { eventBus } from '@/core/eventBus'
import { persistentStorage } from '@/core/persistentStorage'
import { rootScope } from '@/core/rootScope'
import { sessionSignal } from '@/core/sessionSpan'
import { phoneEvents } from '@/platform/phoneEvents'
import { tellFailure } from '@/signin/tellFailure'
import { registerUser, sendDeviceRecord } from '@/core/deviceRecord'
import { forgetScreens } from '../ionicRouting'
import { reloadSession, sessionLoaded } from '../session/reloadSession'
import { defaultFilterOf } from '@/requests/inbox/defaultFilter'
import { screenEntered } from './screenEntry'
import { updateDocs } from './updateDocs'

async function reload(load = reloadSession): Promise<boolean> {
  try {
    await load()
    eventBus.emit('scroll.refreshComplete')
    return true
  } catch {
    console.log('The session could not be reloaded')
    return false
  }
}

/** Somebody has asked for it, and waits for new figures. */
async function reloadForUser(): Promise<void> {
  const session = sessionSignal()
  if (!(await reload()) && !session.aborted) await tellFailure()
}

async function reloadAfterReturn(): Promise<void> {
  // A tapped notification may have brought the user back, and has started to load already.
  const isReloading = reload(sessionLoaded)
  registerUser()
  void sendDeviceRecord()
  if (await isReloading) eventBus.emit('finishedLoadData')
}

function resume(onReloaded: () => void): void {
  if (rootScope.no_reload || !persistentStorage.get('companyID')) return
  // The phone's own callback returns first.
  setTimeout(() => reloadAfterReturn().then(onReloaded))
}

/** What both layouts do for their screens, for as long as one of them is shown. */
export function tabsController(): void {
  const route = useRoute()
  const router = useRouter()

  const isInInbox = () => route.meta.section === 'inbox'
  const renewInbox = () => void (isInInbox() && eventBus.emit('renewInbox'))

  rootScope.noNetwork = !navigator.onLine
  rootScope.defaultFilter = defaultFilterOf(rootScope.company)
  // The session load may have told of the documents before anybody listened.
  updateDocs()

  const stops = [
    eventBus.on('updateDocs', updateDocs),
    eventBus.on('app.reloadData', reloadForUser),
    eventBus.on('doRefreshTabsCtrl', reloadForUser),
    phoneEvents.on('resume', () => resume(renewInbox)),
    phoneEvents.on('online', () => (rootScope.noNetwork = false)),
    phoneEvents.on('offline', () => (rootScope.noNetwork = true)),
  ]
  onUnmounted(() => {
    stops.forEach((stop) => stop())
    forgetScreens(router)
  })

  function enter() {
    const template = route.meta.route?.template
    if (template) screenEntered(typeof template === 'function' ? template(route.params) : template)
  }
  // After the screen itself has been built, so that it hears what is announced.
  onMounted(enter)
  watch(() => route.fullPath, enter, { flush: 'post' })
  // An inbox that is only being built does not hear this: it loads by itself.
  watch(isInInbox, renewInbox)
}
