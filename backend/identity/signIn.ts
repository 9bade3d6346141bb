/*
 * Signs people in by password, provider token or magic link. All three end in signIn, which
 * finishes at once or, for an account with a second factor, opens a waiting session and answers
 * 206. The code sent to /login/2fa then turns that session into a full one. Each failed attempt
 * gets the same 401 from refused(), whatever the cause.
 */
import { Router, type Request, type Response } from 'express'
import { Refusal } from '../httpErrors.ts'
import { text } from '../protocol/params.ts'
import type { BackendState } from '../state.ts'
import { isRecord } from '../store.ts'
import type { Account } from './accounts.ts'
import { makeMagicLink, redeemMagicLink } from './magicLinks.ts'
import { closeSession, openSession, sessionOf } from './session.ts'

/**
 * The email follows this prefix directly: providerToken joins the two, and the provider route cuts
 * the prefix off by its length.
 */
const PROVIDER_TOKEN = 'stand-in-token:'
const isSampleToken = (token: string) => token.startsWith(PROVIDER_TOKEN)
const providerTokenFields = ['accessToken', 'idToken', 'id_token', 'access_token', 'serverAuthCode']

/** What a scripted Microsoft, Google or Okta hands to the app for this person. */
export function providerToken(email: string): string {
  return PROVIDER_TOKEN + email
}

/** The sign-in addresses, at the root of the backend's address. */
export function signInRouter(
  state: BackendState,
  announceLink: (email: string, token: string) => void,
): Router {
  const router = Router()

  router.post('/login', (request, response) => {
    const { email, password } = bodyOf(request)
    const account = accountOf(state, email)
    if (!account || account.password !== password) throw refused()
    signIn(state, request, response, account)
  })

  router.post('/login/2fa', (request, response) => {
    const session = sessionOf(state, request)
    // Only a session that waits for its code counts here; without one, or with a finished one, the
    // call is refused. The comparison below is strict, so a code sent as a number doesn't match
    // the stored string.
    const account = session?.awaitsSecondFactor ? state.accounts.get(session.email) : undefined
    if (!account || account.secondFactorCode !== bodyOf(request).code) throw refused()
    finishSignIn(state, request, response, account)
  })

  // Microsoft at "/login/sso", Google at "/login/google-sso", and one address for each Okta tenant.
  router.post('/login/*provider', (request, response) => {
    const body = bodyOf(request)
    // Providers send several tokens; the sample one can be any of them.
    const token = providerTokenFields.map((field) => String(body[field])).find(isSampleToken)
    const account = token && accountOf(state, token.slice(PROVIDER_TOKEN.length))
    if (!account) throw refused()
    signIn(state, request, response, account, { sso: true })
  })

  router.post('/auth/magiclink', (request, response) => {
    const account = accountOf(state, bodyOf(request).email)
    if (account) announceLink(account.email, makeMagicLink(state, account))
    // The answer is the same for an unknown address, so that nobody learns who works here.
    response.json({ sent: true })
  })

  router.get('/auth/magiclink/callback', (request, response) => {
    // Redeeming uses the link up even when signIn then asks for a second factor.
    const account = redeemMagicLink(state, text(request.query, 'token') ?? '')
    if (!account) throw refused()
    signIn(state, request, response, account)
  })

  router.get('/logout', (request, response) => {
    closeSession(state, request, response)
    response.json({ closed: true })
  })

  return router
}

function signIn(
  state: BackendState,
  request: Request,
  response: Response,
  account: Account,
  extra: { sso?: true } = {},
): void {
  if (!account.secondFactorCode) return finishSignIn(state, request, response, account, extra)
  // The waiting session only lets /login/2fa know whose code to expect; requireSession turns it
  // away.
  openSession(state, request, response, account, true)
  response.status(206).json({ error: '2FA_auth_needed' })
}

function finishSignIn(
  state: BackendState,
  request: Request,
  response: Response,
  account: Account,
  extra: { sso?: true } = {},
): void {
  openSession(state, request, response, account)
  // Has to run before the next line overwrites loginDate. After sign-ins on Monday and Tuesday,
  // lastAccess is Monday's and loginDate Tuesday's.
  account.lastAccess = account.loginDate
  account.loginDate = state.now().toISOString()
  const { _id, email, companies_id, language } = account
  response.json({ _id, email, companies_id, language, ...extra })
}

function accountOf(state: BackendState, email: unknown): Account | undefined {
  // The lookup is trimmed and lowercased, so state.accounts needs lower-case keys. Anything but a
  // string finds no account and ends in a refusal instead of an exception.
  return typeof email === 'string' ? state.accounts.get(email.trim().toLowerCase()) : undefined
}

function bodyOf(request: Request): Record<string, unknown> {
  const body: unknown = request.body
  return isRecord(body) ? body : {}
}

function refused(): Refusal {
  return new Refusal(401, { err: 'unauthorized' })
}
