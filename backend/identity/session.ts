/*
 * Ties a browser to an account through a random token in a cookie. state.sessions maps the token
 * to an email and to whether a second factor is still due; requireSession looks the account up
 * afresh for each request and refuses while that factor is missing.
 */
import { randomBytes } from 'node:crypto'
import type { Request, RequestHandler, Response } from 'express'
import type { BackendState, Session } from '../state.ts'
import type { Account } from './accounts.ts'

const COOKIE = 'quorvelin_session'
/**
 * Setting and clearing share these options, because a browser drops a cookie only when the path
 * matches.
 */
const SESSION_COOKIE = { httpOnly: true, sameSite: 'lax', path: '/' } as const

export function openSession(
  state: BackendState,
  request: Request,
  response: Response,
  account: Account,
  awaitsSecondFactor = false,
): void {
  // The old session goes first, so a token issued before the second factor doesn't outlive it.
  closeSession(state, request, response)
  const token = randomBytes(24).toString('hex')
  state.sessions.set(token, { email: account.email, awaitsSecondFactor })
  response.cookie(COOKIE, token, SESSION_COOKIE)
}

export function closeSession(state: BackendState, request: Request, response: Response): void {
  const token = sessionToken(request)
  if (!token) return
  state.sessions.delete(token)
  response.clearCookie(COOKIE, SESSION_COOKIE)
}

export function sessionOf(state: BackendState, request: Request): Session | undefined {
  return state.sessions.get(sessionToken(request) ?? '')
}

/** Lets only signed-in users pass; their account is the response's `locals.account`. */
export function requireSession(state: BackendState): RequestHandler {
  return (request, response, next) => {
    const session = sessionOf(state, request)
    const account = session && !session.awaitsSecondFactor ? state.accounts.get(session.email) : undefined
    if (!account) {
      response.status(state.sessionOverStatus).json({ error: 'session_over' })
      return
    }
    response.locals.account = account
    next()
  }
}

function sessionToken(request: Request): string | undefined {
  // The "=" in the prefix keeps out cookies whose names merely begin alike.
  return request.headers.cookie
    ?.split(/;\s*/)
    .find((cookie) => cookie.startsWith(`${COOKIE}=`))
    ?.slice(COOKIE.length + 1)
}
