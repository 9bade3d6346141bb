/** Keys of the texts that tell the user why he is not signed in. */
const texts = {
  /** Not configured, or not possible in this browser. */
  unavailable: 'login.alerts.error_unavailable',
  /** The user has closed the provider's page or left the screen himself, and knows it. */
  cancelled: undefined,
  /** The provider, or the way to it, has failed. */
  provider: 'login.alerts.error_contact',
  offline: 'common.no-connection',
  /** The backend does not know the account that the provider vouches for. */
  refused: 'login.alerts.error_account',
  unexpected: 'login.alerts.error_unexpected',
  /** The backend has dropped the sign-in that was under way. */
  'session-over': 'login.alerts.error_try_again',
  /** No failure yet: the backend waits for a code, which the second-factor dialog asks for. */
  'second-factor': undefined,
} as const

export class SignInFailure extends Error {
  constructor(readonly reason: keyof typeof texts) {
    super(`Sign-in failed: ${reason}`)
  }

  /** What to tell the user; nothing when there is nothing to tell. */
  get textKey(): string | undefined {
    return texts[this.reason]
  }
}
