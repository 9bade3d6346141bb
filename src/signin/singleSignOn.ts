import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { backUpSettings, persistentStorage } from '@/core/persistentStorage'
import { settings, type OktaTenant } from '@/core/settings'
import { googleAccount } from '@/platform/googleAccount'
import { signInBrowser } from '@/platform/signInBrowser'
import type { SessionUser } from './LoginService'
import type { OpenIdRequest } from './openIdSignIn'
import { postSignIn } from './postSignIn'
import { SignInFailure } from './SignInFailure'

const { googleClientIds, microsoftClientId, signInReturnAddress: returnAddress } = settings

/** Work and school accounts of any company, and personal ones. */
const microsoft = {
  issuer: 'https://login.microsoftonline.com/common/v2.0',
  authorization_endpoint: 'https://login.microsoftonline.com/common/oauth2/v2.0/authorize',
  token_endpoint: 'https://login.microsoftonline.com/common/oauth2/v2.0/token',
}

/**
 * From the provider's word to the backend's. The indicator closes on a failure; after a success it stays until the
 * next screen opens.
 */
async function signInThrough(
  path: string,
  askProvider: () => Promise<unknown>,
  signal?: AbortSignal,
): Promise<SessionUser> {
  showLoading()
  try {
    const vouched = await askProvider().catch((failure: unknown) => {
      if (failure instanceof SignInFailure) throw failure
      // Only the message: the failure itself can hold tokens.
      console.log('The provider has not signed the user in:', (failure as Error)?.message)
      throw new SignInFailure(navigator.onLine ? 'provider' : 'offline')
    })
    hideLoading()
    showLoading()
    return await postSignIn(path, vouched, { signal })
  } catch (failure) {
    hideLoading()
    throw failure
  }
}

async function askOnProvidersPage(request: Omit<OpenIdRequest, 'returnAddress'>) {
  if (!signInBrowser || !request.clientId) throw new SignInFailure('unavailable')
  const { isDeclined, openIdSignIn } = await import('./openIdSignIn')
  try {
    return await openIdSignIn(signInBrowser, { ...request, returnAddress })
  } catch (failure) {
    throw isDeclined(failure) ? new SignInFailure('cancelled') : failure
  }
}

/** With an address, the provider's page starts from it; the user can still choose another account. */
export const logInWithMicrosoft = (email = '', signal?: AbortSignal): Promise<SessionUser> =>
  signInThrough(
    'sso',
    async () => {
      const { access_token } = await askOnProvidersPage({
        provider: microsoft,
        clientId: microsoftClientId,
        scope: 'User.Read',
        parameters: { prompt: 'select_account', ...(email && { login_hint: email }) },
      })
      return { accessToken: access_token }
    },
    signal,
  )

/**
 * The tenant comes from the configured table, never out of the typed address. On a shared phone somebody else may still
 * be signed in there, hence the prompt.
 */
export const logInWithOkta = (
  { issuer, clientId, postPath }: OktaTenant,
  email = '',
  signal?: AbortSignal,
): Promise<SessionUser> =>
  signInThrough(
    postPath,
    () =>
      askOnProvidersPage({
        provider: issuer,
        clientId,
        scope: 'openid profile email',
        parameters: { prompt: 'login', ...(email && { login_hint: email }) },
      }),
    signal,
  )

export async function logInWithGoogle(signal?: AbortSignal): Promise<SessionUser> {
  try {
    return await signInThrough(
      'google-sso',
      async () => {
        if (!googleAccount || !googleClientIds.web) throw new SignInFailure('unavailable')
        const user = await googleAccount.signIn(googleClientIds)
        if (!user) throw new SignInFailure('cancelled')
        persistentStorage.set('signedWithGoogle', true)
        void backUpSettings()
        return user
      },
      signal,
    )
  } catch (failure) {
    // Otherwise the next try would end with the same account without asking.
    if (!(failure instanceof SignInFailure && failure.reason === 'second-factor')) void signOutOfGoogle()
    throw failure
  }
}

/** Part of a logout. Nobody waits for it, and its failure changes nothing. */
export async function signOutOfGoogle(): Promise<void> {
  try {
    await googleAccount?.signOut(googleClientIds)
  } catch (failure) {
    console.log('Google has not signed the user out', failure)
  }
}
