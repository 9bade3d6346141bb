import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto'
import type { BackendState } from '../state.ts'
import { isRecord } from '../store.ts'
import type { Account } from './accounts.ts'

const key = randomBytes(32)
const LIFE_SECONDS = 15 * 60

/** What a link opens after the sign-in, for example { entity: 'request', value: { _id, type, employees_id } }. */
export type LinkTarget = Record<string, unknown>

/** Makes a one-time sign-in token and keeps it where the control can read it: nothing is really e-mailed. */
export function makeMagicLink(
  state: BackendState,
  account: Account,
  target?: LinkTarget,
  lifeSeconds = LIFE_SECONDS,
): string {
  const claims = {
    email: account.email,
    exp: Math.floor(state.now().getTime() / 1000) + lifeSeconds,
    user: { _id: account._id, companies_id: account.companies_id },
    ...(target && { payload: target }),
    jti: randomBytes(8).toString('hex'),
  }
  const signed = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode(claims)}`
  const token = `${signed}.${signature(signed).toString('base64url')}`
  state.magicLinks.push({ email: account.email, token, used: false })
  return token
}

/** The account that the token signs in; a token works once and until it expires. */
export function redeemMagicLink(state: BackendState, token: string): Account | undefined {
  const [header, claims, sent] = token.split('.')
  const expected = signature(`${header}.${claims}`)
  const given = Buffer.from(sent ?? '', 'base64url')
  if (given.length !== expected.length || !timingSafeEqual(given, expected)) return undefined
  const link = state.magicLinks.find((one) => one.token === token)
  const { exp } = decode(claims)
  if (!link || link.used || Number(exp) * 1000 < state.now().getTime()) return undefined
  link.used = true
  return state.accounts.get(link.email)
}

function signature(text: string): Buffer {
  return createHmac('sha256', key).update(text).digest()
}

function encode(value: unknown): string {
  return Buffer.from(JSON.stringify(value)).toString('base64url')
}

function decode(text: string): Record<string, unknown> {
  const value: unknown = JSON.parse(Buffer.from(text, 'base64url').toString())
  return isRecord(value) ? value : {}
}
