import { computed, ref } from 'vue'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { go, goBack } from '@/core/navigation'
import { t } from '@/l10n/translator'
import { device } from '@/platform/device'
import { showAlert } from '@/platform/dialogs'
import { methodFor } from './loginDomainRules'
import { SignInScreen } from './signInScreen'
import { isEmailAddress, userLogin } from './userLogin'

/** Both steps of the sign-in: the address first, then what its owner signs in with. */
export function NewSignInCtrl() {
  const screen = SignInScreen(userLogin)
  const { isBusy, signInThrough, getMagicLink } = screen
  const canGoOn = computed(() => isEmailAddress(userLogin.email))
  /** Whether the password field shows in place of the ways to sign in. */
  const loginWithPass = ref(false)

  async function newSignIn(): Promise<void> {
    // Other providers call the app back, which a browser page cannot receive.
    const method = device.platform === 'web' ? undefined : methodFor(userLogin.email?.trim() ?? '')
    if (method?.name === 'microsoft') await azureLogin(userLogin.email?.trim())
    else if (method?.name === 'okta')
      await signInThrough((providers, signal) =>
        providers.logInWithOkta(method.tenant, userLogin.email?.trim(), signal),
      )
    else if (method?.name === 'refuse') await showAlert(t(method.messageKey), t('login.alerts.error'))
    else await go('newSignInPass')
  }

  const azureLogin = (hint?: string) =>
    signInThrough((providers, signal) => providers.logInWithMicrosoft(hint, signal))
  const googleLogin = () => signInThrough((providers, signal) => providers.logInWithGoogle(signal))

  /** The answer shows on the first step, to which the user returns at once, and where he is shown to wait for it. */
  async function sendMagicLink(): Promise<void> {
    if (!userLogin.email || isBusy.value) return
    isBusy.value = true
    const answered = getMagicLink(userLogin.email)
    await goBack()
    showLoading()
    await answered
    hideLoading()
    isBusy.value = false
  }

  return { ...screen, userLogin, canGoOn, loginWithPass, newSignIn, azureLogin, googleLogin, sendMagicLink }
}
