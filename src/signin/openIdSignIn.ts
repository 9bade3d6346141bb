import * as oauth from 'oauth4webapi'
import { nativeFetch } from '@/platform/nativeFetch'
import type { SignInBrowser } from '@/platform/signInBrowser'
import { SignInFailure } from './SignInFailure'

export interface OpenIdRequest {
  /** Where the provider lives, or what it would tell about itself when asked. */
  provider: string | oauth.AuthorizationServer
  clientId: string
  scope: string
  returnAddress: string
  parameters?: Record<string, string>
}

const byPhone = { [oauth.customFetch]: nativeFetch }

async function describe(provider: OpenIdRequest['provider']): Promise<oauth.AuthorizationServer> {
  if (typeof provider !== 'string') return provider
  const issuer = new URL(provider)
  return oauth.processDiscoveryResponse(issuer, await oauth.discoveryRequest(issuer, byPhone))
}

/**
 * The user signs in on the provider's own page; the app gets a code there and turns it into tokens. A return that
 * is not the answer to this very request is refused, and so is somebody else's identity put in its place.
 */
export async function openIdSignIn(
  browser: SignInBrowser,
  { provider, clientId, scope, returnAddress, parameters }: OpenIdRequest,
): Promise<oauth.TokenEndpointResponse> {
  const server = await describe(provider)
  const client = { client_id: clientId }
  const state = oauth.generateRandomState()
  const nonce = scope.split(' ').includes('openid') ? oauth.generateRandomNonce() : undefined
  const verifier = oauth.generateRandomCodeVerifier()

  const page = new URL(server.authorization_endpoint!)
  const query = {
    ...parameters,
    client_id: clientId,
    redirect_uri: returnAddress,
    response_type: 'code',
    scope,
    state,
    ...(nonce && { nonce }),
    code_challenge: await oauth.calculatePKCECodeChallenge(verifier),
    code_challenge_method: 'S256',
  }
  for (const [name, value] of Object.entries(query)) page.searchParams.set(name, value)

  const returned = await browser.visit(page.href, returnAddress)
  if (!returned) throw new SignInFailure('cancelled')
  const answer = oauth.validateAuthResponse(server, client, new URL(returned), state)
  const reply = await oauth.authorizationCodeGrantRequest(
    server,
    client,
    oauth.None(),
    answer,
    returnAddress,
    verifier,
    byPhone,
  )
  return oauth.processAuthorizationCodeResponse(server, client, reply, {
    expectedNonce: nonce,
    requireIdToken: Boolean(nonce),
  })
}

/** Whether the user has said no on the provider's page. */
export const isDeclined = (failure: unknown): boolean =>
  failure instanceof oauth.AuthorizationResponseError && failure.error === 'access_denied'
