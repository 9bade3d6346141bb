import { isCancel, type AxiosError, type AxiosRequestConfig, type AxiosResponse } from 'axios'
import { getBaseUrl } from '@/core/backendAddress'
import { http } from '@/core/http'
import { endSession } from '@/core/sessionEnd'
import type { SessionUser } from './LoginService'
import { SignInFailure } from './SignInFailure'

type Reply = Partial<SessionUser> & { error?: string }

/** Longer than any sign-in takes; without an end, a dead connection would keep the button busy for minutes. */
const patience = 30_000

const refusals = [400, 401, 403, 404]

function noticeFailure(failure: AxiosError): never {
  if (isCancel(failure)) throw new SignInFailure('cancelled')
  const { response } = failure
  if (!response) throw new SignInFailure('offline')
  throw new SignInFailure(refusals.includes(response.status) ? 'refused' : 'unexpected')
}

/** A call of somebody who is not signed in yet. It always ends, and fails with the reason. */
export async function callSignedOut({
  url,
  ...request
}: AxiosRequestConfig): Promise<AxiosResponse<Reply | undefined>> {
  const reply = await http
    .request<Reply | undefined>({
      ...request,
      url: getBaseUrl() + url,
      timeout: patience,
      // Left to the client, this answer would keep the screen waiting for ever.
      validateStatus: (status) => (status >= 200 && status < 300) || status === 422,
    })
    .catch(noticeFailure)
  if (reply.status !== 422) return reply
  endSession({ rejected: true })
  throw new SignInFailure('session-over')
}

/**
 * Every way in ends with a call that answers with the user, or asks for the code of a second factor: plainly, or on
 * some ways (`every206`) by the status alone.
 */
export async function askForSession(
  request: AxiosRequestConfig,
  { every206 = false } = {},
): Promise<SessionUser> {
  const { status, data } = await callSignedOut(request)
  if (status === 206 && (every206 || data?.error === '2FA_auth_needed'))
    throw new SignInFailure('second-factor')
  if (!data?._id || !data.companies_id) throw new SignInFailure('unexpected')
  return data as SessionUser
}

/** With a path, hands the backend a code or what a provider has vouched for; without one, address and password. */
export const postSignIn = (
  path: string,
  data: unknown,
  { signal, ...options }: { every206?: boolean; signal?: AbortSignal } = {},
): Promise<SessionUser> =>
  askForSession({ method: 'post', url: path ? `/login/${path}` : '/login', data, signal }, options)
