import { onIonViewWillEnter } from '@ionic/vue'
import { ref } from 'vue'
import { t } from '@/l10n/translator'
import { showAlert } from '@/platform/dialogs'
import { showToast } from '@/platform/toast'
import { openModal, type OpenModal } from '@/widgets/modals'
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

/** What every sign-in screen can do. `typed` is what its fields hold. */
export function SignInScreen(typed: UserLogin, { every206 = false } = {}) {
  /** Key of the text that tells why the last sign-in by password failed. */
  const login_error = ref('')
  const isBusy = ref(false)
  const securedUserAndPass = ref(false)
  /** The password of the sign-in under way when the user typed it himself; only that one may be saved. */
  let toSave: Credentials | undefined
  const secondFactor = SecondFactor(complete)

  async function complete(user: SessionUser): Promise<void> {
    const offered = user.sso ? undefined : toSave
    toSave = undefined
    typed.password = null
    await LoginService.logUserIn(user, typed.email)
    typed.email = null
    if (offered) void offerToSave(offered)
  }

  async function signInWith(credentials: Credentials): Promise<void> {
    if (isBusy.value) return
    isBusy.value = true
    login_error.value = ''
    try {
      await complete(await postSignIn('', credentials, { every206 }))
    } catch (failure) {
      const reason = failure instanceof SignInFailure ? failure.reason : undefined
      if (reason === 'second-factor') await secondFactor.show2FAModal()
      else login_error.value = (reason === 'refused' ? '' : keyOf(failure)) || 'login.invalid-user-password'
    } finally {
      isBusy.value = false
    }
  }

  async function signIn(): Promise<void> {
    const credentials = { email: typed.email?.trim() ?? '', password: typed.password ?? '' }
    toSave = credentials
    await signInWith(credentials)
  }

  /** Through somebody who vouches for the user. */
  async function signInThrough(
    start: (providers: typeof import('./singleSignOn')) => Promise<SessionUser>,
  ): Promise<void> {
    if (isBusy.value) return
    isBusy.value = true
    toSave = undefined
    try {
      await complete(await start(await import('./singleSignOn')))
    } catch (failure) {
      if (failure instanceof SignInFailure && failure.reason === 'second-factor')
        return TwoFAService.showTwoFA()
      const key = keyOf(failure)
      if (key) void showAlert(t(key), t('login.alerts.error'))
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
      const problem = navigator.onLine ? 'login.alerts.error_try_again' : 'common.no-connection'
      void showAlert(t(problem), t('login.alerts.error'))
      return false
    }
  }

  async function lookForSavedCredentials(): Promise<void> {
    securedUserAndPass.value = await hasSavedCredentials()
  }

  async function showSecuredPass(): Promise<void> {
    const modal: OpenModal = await openModal(() => import('@/templates/secured-pass.vue'), {
      async onUse() {
        // Kept apart from the fields, where the eye would show the password.
        const saved = await readSavedCredentials()
        toSave = undefined
        if (saved) await signInWith(saved)
      },
      async onRemove() {
        if (!(await removeSavedCredentials())) return
        await lookForSavedCredentials()
        await showAlert(
          t('login.remove_credentials.deleted'),
          t('login.remove_credentials.deleted_stored_credentials'),
        )
        await modal.close()
      },
    })
  }

  const showPassHelp = () => openModal(() => import('@/templates/pass-help.vue'))

  onIonViewWillEnter(lookForSavedCredentials)

  return {
    login_error,
    isBusy,
    securedUserAndPass,
    signIn,
    signInThrough,
    getMagicLink,
    showSecuredPass,
    showPassHelp,
  }
}
