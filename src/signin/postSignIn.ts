import { getBaseUrl } from '@/core/backendAddress'
import { http } from '@/core/http'
import { endSession } from '@/core/sessionEnd'
import type { SessionUser } from './LoginService'
import { SignInFailure } from './SignInFailure'

type Reply = Partial<SessionUser> & { error?: string }

/** Hands the backend what a provider has vouched for. */
export async function postSignIn(path: string, vouched: unknown): Promise<SessionUser> {
  const { status, data } = await http
    .post<Reply | undefined>(`${getBaseUrl()}/login/${path}`, vouched, {
      // Left to the client, this answer would keep the screen waiting for ever.
      validateStatus: (status) => (status >= 200 && status < 300) || status === 422,
    })
    .catch((failure: { response?: { status: number } }) => {
      if (!failure.response) throw new SignInFailure('offline')
      throw new SignInFailure([401, 403].includes(failure.response.status) ? 'refused' : 'unexpected')
    })
  if (status === 422) endSession({ rejected: true })
  if (status === 206 && data?.error === '2FA_auth_needed') throw new SignInFailure('second-factor')
  if (!data?._id || !data.companies_id) throw new SignInFailure('unexpected')
  return data as SessionUser
}
