import { go } from '@/core/navigation'
import { persistentStorage, restoreSettings } from '@/core/persistentStorage'
import { resetRootScope, rootScope } from '@/core/rootScope'
import { whenSessionEnds } from '@/core/sessionEnd'
import { startTheme } from '@/core/theme'
import { catalogueOf, normalisedTag } from '@/l10n/languageCodes'
import { applyLanguage } from '@/l10n/translator'
import { crashReports } from '@/platform/crashReports'
import { device, isAndroid, isIOS } from '@/platform/device'
import { closeOverlays } from '@/platform/dialogs'
import { openWindowsInApp } from '@/platform/inAppBrowser'
import { keyboard } from '@/platform/keyboard'
import { lockPortrait } from '@/platform/orientation'
import { webView } from '@/platform/webView'
import { describeDevice } from '@/core/deviceRecord'
import { listenToLinks } from '../notifications/deepLinks'
import { startPush } from '../notifications/pushNotifications'
import { chooseBackendRoute, correctBackendRoute } from './backendRoute'
import { checkLinks } from './checkLinks'
import { openFirstState } from './firstRouting'

/** The language of the last session or, for this run only, that of the phone. */
async function chooseLanguage(): Promise<void> {
  try {
    const phoneLanguage = async () => catalogueOf(normalisedTag(await device.preferredLanguage()))
    await applyLanguage(persistentStorage.get('language') ?? (await phoneLanguage()))
  } catch {
    console.log('Error getting language from device')
  }
}

async function start(): Promise<void> {
  lockPortrait?.()
  openWindowsInApp()
  checkLinks()
  webView.syncCookies?.()

  // Whatever reads or changes a setting comes after this: the web view may have lost them all.
  const [info] = await Promise.all([device.info().catch(() => undefined), restoreSettings()])
  startTheme()
  if (info) {
    chooseBackendRoute(info)
    describeDevice(info)
  }
  const email = persistentStorage.get('userEmail')
  if (email) crashReports?.setUser(email)

  await chooseLanguage()
  rootScope.isAndroid = isAndroid()
  rootScope.isIOS = isIOS()
  keyboard?.showAccessoryBar(true)
  keyboard?.allowScroll(false)
  if (info) void startPush()
  await openFirstState()
}

async function askToSignInAgain(): Promise<void> {
  // What a screen of the session has opened must not cover the sign-in; what the sign-in has opened stays.
  if (rootScope.whoAmI) closeOverlays()
  try {
    await go('newSignIn', {}, { root: true })
  } catch {
    // Several calls have heard of it at once; one of them leads there.
  }
  // Not before the screens that show the session are gone.
  resetRootScope()
}

/** From the phone's being ready to the first screen. */
export async function startUp(): Promise<void> {
  whenSessionEnds(({ rejected }) => {
    if (rejected) correctBackendRoute()
    void askToSignInAgain()
  })
  const started = start()
  listenToLinks(started)
  await started
}
