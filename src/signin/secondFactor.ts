import { reactive } from 'vue'
import type { OpenModal } from '@/widgets/modals/modals'
import { SingleModal } from '@/widgets/modals/singleModal'
import { LoginService, type SessionUser } from './LoginService'
import { postSignIn } from './postSignIn'
import { SignInFailure } from './SignInFailure'

/** What the dialog shows and does. */
export interface SecondFactorDialog {
  /** Whether a code has been refused; the next dialog of the same owner still says so. */
  totp_error: boolean
  /** Key of the text for whatever else went wrong. */
  problem: string
  isBusy: boolean
  validate2FA(code: string): Promise<void>
  close2FAModal(): Promise<void>
}

/**
 * Asks for the code of an authenticator app, for one owner, which knows how its sign-ins end. The backend keeps the
 * sign-in that waits for the code.
 */
export function SecondFactor(complete: (user: SessionUser) => Promise<void>) {
  const modal = SingleModal()
  let opened: OpenModal | undefined

  const dialog: SecondFactorDialog = reactive({
    totp_error: false,
    problem: '',
    isBusy: false,

    async validate2FA(code) {
      if (dialog.isBusy) return
      dialog.isBusy = true
      const closing = new AbortController()
      void opened?.closed.then(() => closing.abort())
      dialog.problem = ''
      try {
        const user = await postSignIn(
          '2fa',
          { code: code.replace(/\s/g, '') || undefined },
          { signal: closing.signal },
        )
        await dialog.close2FAModal()
        await complete(user)
      } catch (failure) {
        if (!(failure instanceof SignInFailure)) throw failure
        if (failure.reason === 'refused') dialog.totp_error = true
        else if (failure.reason !== 'cancelled')
          dialog.problem = failure.textKey ?? 'login.alerts.error_unexpected'
      } finally {
        dialog.isBusy = false
      }
    },

    close2FAModal: () => modal.close(),
  })

  async function show2FAModal(): Promise<void> {
    dialog.problem = ''
    opened = await modal.open(() => import('@/templates/2fa-modal.vue'), { dialog })
  }

  return { show2FAModal }
}

/** For the ways in that have no screen of their own to come back to: links and other providers. */
export const TwoFAService = { showTwoFA: SecondFactor(LoginService.logUserIn).show2FAModal }
