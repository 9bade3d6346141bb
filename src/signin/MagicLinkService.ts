import { t } from '@/l10n/translator'
import { showAlert } from '@/platform/dialogs'
import { LoginService } from './LoginService'
import { askForSession, callSignedOut } from './postSignIn'
import { TwoFAService } from './secondFactor'
import { SignInFailure } from './SignInFailure'

const reasonOf = (failure: unknown) => (failure instanceof SignInFailure ? failure.reason : 'unexpected')

/** A token that is refused has been used, or is too old. */
function problemWith(reason: SignInFailure['reason']): string {
  if (reason === 'refused') return 'login.alerts.error_link_expired'
  return reason === 'offline' ? 'common.no-connection' : 'login.alerts.error_unexpected'
}

export const MagicLinkService = {
  /** Has a link sent that signs its reader in. */
  async getMagicLink(email: string): Promise<void> {
    await callSignedOut({ method: 'post', url: '/auth/magiclink', data: { email } })
  },

  /**
   * Signs in by the token of a link, and completes once the session load has opened. It fails when a code is still
   * needed: the dialog that asks for it then goes on alone.
   */
  async login(token: string): Promise<void> {
    try {
      const url = `/auth/magiclink/callback?token=${encodeURIComponent(token)}`
      await LoginService.logUserIn(await askForSession({ url }, { every206: true }))
    } catch (failure) {
      const reason = reasonOf(failure)
      if (reason === 'second-factor' || reason === 'session-over') void TwoFAService.showTwoFA()
      else void showAlert(t(problemWith(reason)), t('login.alerts.error'))
      throw failure
    }
  },
}
