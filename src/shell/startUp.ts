import { go } from '@/core/navigation'
import { persistentStorage, restoreSettings } from '@/core/persistentStorage'
import { resetRootScope, rootScope } from '@/core/rootScope'
import { whenSessionEnds } from '@/core/sessionEnd'
import { applyLanguage } from '@/l10n/translator'
import { isAndroid, isIOS } from '@/platform/device'

/** From the phone's being ready to the first screen: a stored user goes on to his session, others sign in. */
export async function startUp(): Promise<void> {
  whenSessionEnds(() => {
    void go('newSignIn', {}, { root: true })
    resetRootScope()
  })
  await restoreSettings()

  const language = persistentStorage.get('language')
  if (language) await applyLanguage(language)
  rootScope.isAndroid = isAndroid()
  rootScope.isIOS = isIOS()
  await go(persistentStorage.get('userID') ? 'loadingData' : 'newSignIn', {}, { root: true, reload: true })
}
