import { getBaseUrl } from '@/core/backendAddress'
import { http } from '@/core/http'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { go } from '@/core/navigation'
import { backUpSettings, persistentStorage } from '@/core/persistentStorage'
import { resetRootScope } from '@/core/rootScope'
import { leaveSession, sessionSignal } from '@/core/sessionSpan'
import { t } from '@/l10n/translator'
import { closeOverlays, showConfirm } from '@/platform/dialogs'
import { registerUser, sendDeviceRecord, stopPush, unregisterUser } from '@/core/deviceRecord'
import { restoreAppIcon } from '@/core/companyIcon'
import { forgetUser } from './formerUser'
import { tellFailure } from './tellFailure'
import { userLogin } from './userLogin'

/** Both together end before the indicator does, so that the user is never left without an answer. */
const patience = { device: 4000, logout: 5000 }

/** Whether the backend has taken the phone out of the user's devices. It stops at once when the session is over. */
function phoneIsReleased(): Promise<boolean> {
  return new Promise((resolve) => {
    sessionSignal().addEventListener('abort', () => resolve(false), { once: true })
    setTimeout(resolve, patience.device, false)
    void unregisterUser().then(resolve)
  })
}

interface LogoutOptions {
  /** Leaves the phone even if the backend cannot be told. */
  inAnyCase?: boolean
}

/** Fails, with nothing cleared, when the backend has not ended the session. */
export async function logoutUser(
  afterTermsRejection: boolean,
  { inAnyCase = false }: LogoutOptions = {},
): Promise<void> {
  showLoading()
  const session = sessionSignal()
  // Once the session is over, the backend would refuse it, and go on sending this user's notifications here.
  const isReleased = await phoneIsReleased()
  try {
    // A session that is over already needs no end.
    if (!session.aborted) {
      await http.get(`${getBaseUrl()}/logout`, {
        timeout: patience.logout,
        validateStatus: (status) => (status >= 200 && status < 300) || status === 422,
      })
    }
  } catch (failure) {
    if (!inAnyCase) {
      registerUser()
      void sendDeviceRecord()
      hideLoading()
      throw failure
    }
  }
  leaveSession()
  if (!isReleased) stopPush()

  if (!afterTermsRejection) {
    if (persistentStorage.get('signedWithGoogle')) {
      void import('./singleSignOn').then(({ signOutOfGoogle }) => signOutOfGoogle())
    }
    if (persistentStorage.get('customLogoName')) void restoreAppIcon()
  }
  closeOverlays()
  userLogin.password = null
  forgetUser(afterTermsRejection ? [] : ['language'])
  await backUpSettings()
  await go(afterTermsRejection ? 'signIn' : 'newSignIn', {}, { root: true })
  // Not before the screens that show the session are gone.
  resetRootScope()
  hideLoading()
}

/** For whoever taps "log out": asks first. */
export async function logout(options?: LogoutOptions): Promise<void> {
  const button = await showConfirm({
    title: t('logout.title'),
    message: t('logout.body'),
    buttons: [{ text: t('logout.exit'), destructive: true }, t('logout.cancel')],
  })
  if (button !== 1) return
  try {
    await logoutUser(false, options)
  } catch {
    await tellFailure()
  }
}
