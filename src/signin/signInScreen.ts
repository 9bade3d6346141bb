import { onIonViewWillEnter, onIonViewWillLeave } from '@ionic/vue'
import { ref } from 'vue'
import { defaultColor } from '@/core/colors'
import { applyCompanyTheme, applyThemeColor, theme } from '@/core/theme'
import { t } from '@/l10n/translator'
import { showAlert } from '@/platform/dialogs'
import { showToast } from '@/platform/toast'
import { SingleModal } from '@/widgets/modals/singleModal'
import { LoginService, type SessionUser } from './LoginService'
import { MagicLinkService } from './MagicLinkService'
import { postSignIn } from './postSignIn'
import {
  hasSavedCredentials,
  offerToSave,
  readSavedCredentials,
  removeSavedCredentials,
} from './savedCredentials'
import { SecondFactor, TwoFAService } from './secondFactor'
import { SignInFailure } from './SignInFailure'
import type { Credentials, UserLogin } from './userLogin'

const keyOf = (failure: unknown) =>
  failure instanceof SignInFailure ? failure.textKey : 'login.alerts.error_unexpected'

const tell = (key: string) => showAlert(t(key), t('login.alerts.error'))

/** Whose company the next user belongs to is not known yet. */
function forgetCompanyLook(): void {
  theme.APP_COLOR = defaultColor
  applyThemeColor(defaultColor)
  applyCompanyTheme(undefined)
}

/** What every sign-in screen can do. `typed` is what its fields hold. */
export function SignInScreen(typed: UserLogin, { every206 = false } = {}) {
  /** Key of the text that tells why the last sign-in by password failed. */
  const login_error = ref('')
  const isBusy = ref(false)
  const securedUserAndPass = ref(false)
  /** The sign-in by password that is under way, also while a code is asked for. */
  let attempt: (Credentials & { isTyped: boolean }) | undefined
  /** Whoever leaves the screen does not want to be signed in any more by what is under way. */
  let leaving = new AbortController()
  const secondFactor = SecondFactor(complete)
  const dialog = SingleModal()

  async function complete(user: SessionUser): Promise<void> {
    const done = attempt
    attempt = undefined
    typed.password = null
    await LoginService.logUserIn(user, done?.email ?? typed.email)
    typed.email = null
    if (done?.isTyped && !user.sso) void offerToSave(done)
  }

  async function signInWith(credentials: Credentials, isTyped: boolean): Promise<void> {
    if (isBusy.value) return
    attempt = { ...credentials, isTyped }
    isBusy.value = true
    login_error.value = ''
    try {
      await complete(await postSignIn('', credentials, { every206, signal: leaving.signal }))
    } catch (failure) {
      const reason = failure instanceof SignInFailure ? failure.reason : undefined
      if (reason === 'second-factor') await secondFactor.show2FAModal()
      else if (reason === 'cancelled') attempt = undefined
      // The user is on his way to the first step, where this screen's line would not be seen.
      else if (reason === 'session-over') void tell('login.alerts.error_try_again')
      else login_error.value = (reason === 'refused' ? '' : keyOf(failure)) || 'login.invalid-user-password'
    } finally {
      isBusy.value = false
    }
  }

  const signIn = () => signInWith({ email: typed.email?.trim() ?? '', password: typed.password ?? '' }, true)

  /** Through somebody who vouches for the user. */
  async function signInThrough(
    start: (providers: typeof import('./singleSignOn'), signal: AbortSignal) => Promise<SessionUser>,
  ): Promise<void> {
    if (isBusy.value) return
    isBusy.value = true
    attempt = undefined
    try {
      await complete(await start(await import('./singleSignOn'), leaving.signal))
    } catch (failure) {
      if (failure instanceof SignInFailure && failure.reason === 'second-factor')
        return TwoFAService.showTwoFA()
      const key = keyOf(failure)
      if (key) void tell(key)
    } finally {
      isBusy.value = false
    }
  }

  /** Whether the link is on its way. */
  async function getMagicLink(address: string): Promise<boolean> {
    try {
      await MagicLinkService.getMagicLink(address.trim())
      void showToast(t('toasts.magic_link_sent'), { position: 'top' })
      return true
    } catch {
      void tell(navigator.onLine ? 'login.alerts.error_try_again' : 'common.no-connection')
      return false
    }
  }

  async function lookForSavedCredentials(): Promise<void> {
    securedUserAndPass.value = await hasSavedCredentials()
  }

  async function showSecuredPass(): Promise<void> {
    await dialog.open(() => import('@/templates/secured-pass.vue'), {
      async onUse() {
        // Kept apart from the fields, where the eye would show the password.
        const saved = await readSavedCredentials()
        if (saved) await signInWith(saved, false)
        else void tell('login.alerts.error_try_again')
      },
      async onRemove() {
        if (!(await removeSavedCredentials())) return
        await lookForSavedCredentials()
        await showAlert(
          t('login.remove_credentials.deleted'),
          t('login.remove_credentials.deleted_stored_credentials'),
        )
        await dialog.close()
      },
    })
  }

  const showPassHelp = () => dialog.open(() => import('@/templates/pass-help.vue'))

  onIonViewWillLeave(() => leaving.abort())
  onIonViewWillEnter(() => {
    leaving = new AbortController()
    forgetCompanyLook()
    void lookForSavedCredentials()
  })

  return {
    login_error,
    isBusy,
    securedUserAndPass,
    dialog,
    signIn,
    signInThrough,
    getMagicLink,
    showSecuredPass,
    showPassHelp,
  }
}
