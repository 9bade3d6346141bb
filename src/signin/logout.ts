import { getBaseUrl } from '@/core/backendAddress'
import { http } from '@/core/http'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { go } from '@/core/navigation'
import { backUpSettings, persistentStorage } from '@/core/persistentStorage'
import { resetRootScope } from '@/core/rootScope'
import { closeOverlays } from '@/platform/dialogs'
import { fileStore } from '@/platform/files'
import { registerUser, sendDeviceRecord, unregisterUser } from '@/shell/deviceRecord'
import { restoreAppIcon } from './companyIcon'
import { tellFailure } from './tellFailure'
import { userLogin } from './userLogin'

const atMost = (milliseconds: number, work: Promise<unknown>) =>
  Promise.race([work, new Promise((resolve) => setTimeout(resolve, milliseconds))])

/** What the next user needs: the phone's push registration and, unless the terms were rejected, the language. */
function clearSettings(keepLanguage: boolean): void {
  const token = persistentStorage.get('token')
  const language = persistentStorage.get('language')
  persistentStorage.reset()
  if (token) persistentStorage.set('token', token)
  if (language && keepLanguage) persistentStorage.set('language', language)
}

/** Fails, with nothing cleared, when the backend has not ended the session. */
export async function logoutUser(afterTermsRejection: boolean): Promise<void> {
  showLoading()
  try {
    // Once the session is over, the backend would refuse it, and go on sending this user's notifications here.
    await atMost(4000, unregisterUser())
    await http.get(`${getBaseUrl()}/logout`, {
      // A session that is over already needs no end.
      validateStatus: (status) => (status >= 200 && status < 300) || status === 422,
    })
  } catch (failure) {
    registerUser()
    void sendDeviceRecord()
    hideLoading()
    throw failure
  }

  if (!afterTermsRejection) {
    if (persistentStorage.get('signedWithGoogle')) {
      void import('./singleSignOn').then(({ signOutOfGoogle }) => signOutOfGoogle())
    }
    if (persistentStorage.get('customLogoName')) void restoreAppIcon()
  }
  fileStore
    ?.removeFolder('cache_documents')
    .catch(() => console.log('There are no cached documents to delete'))
  closeOverlays()
  userLogin.password = null
  clearSettings(!afterTermsRejection)
  await backUpSettings()
  await go(afterTermsRejection ? 'signIn' : 'newSignIn', {}, { root: true })
  // Not before the screens that show the session are gone.
  resetRootScope()
  hideLoading()
}

/** For the profile, once the user has confirmed it. */
export async function logout(): Promise<void> {
  try {
    await logoutUser(false)
  } catch {
    await tellFailure()
  }
}
