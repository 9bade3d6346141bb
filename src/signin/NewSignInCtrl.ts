import { computed, ref } from 'vue'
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
  const { signInThrough, getMagicLink } = screen
  const canGoOn = computed(() => isEmailAddress(userLogin.email))
  /** Whether the password field shows in place of the ways to sign in. */
  const loginWithPass = ref(false)

  async function newSignIn(): Promise<void> {
    // Other providers call the app back, which a browser page cannot receive.
    const method = device.platform === 'web' ? undefined : methodFor(userLogin.email?.trim() ?? '')
    if (method?.name === 'microsoft') await azureLogin(userLogin.email?.trim())
    else if (method?.name === 'okta')
      await signInThrough((providers) => providers.logInWithOkta(method.tenant))
    else if (method?.name === 'refuse') await showAlert(t(method.messageKey), t('login.alerts.error'))
    else await go('newSignInPass')
  }

  const azureLogin = (hint?: string) => signInThrough((providers) => providers.logInWithMicrosoft(hint))
  const googleLogin = () => signInThrough((providers) => providers.logInWithGoogle())

  /** The answer shows on the first step, to which the user returns at once. */
  function sendMagicLink(): void {
    if (!userLogin.email) return
    void getMagicLink(userLogin.email)
    void goBack()
  }

  return { ...screen, userLogin, canGoOn, loginWithPass, newSignIn, azureLogin, googleLogin, sendMagicLink }
}
