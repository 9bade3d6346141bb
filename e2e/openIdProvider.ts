/**
 * Plays Microsoft and Okta. The code that its page gives out holds what the tokens are to say, so that it needs no
 * memory.
 */
export interface Grant {
  email: string
  nonce: string | null
}

const base64 = (value: unknown) => Buffer.from(JSON.stringify(value)).toString('base64url')

export const codeFor = (grant: Grant): string => base64(grant)

interface Answer {
  status: number
  body: Record<string, unknown>
}

/** What the provider answers to a call of the app: about itself, or with tokens for a code. */
export function providerAnswer(address: string, form?: URLSearchParams): Answer {
  const { origin, pathname } = new URL(address)
  if (pathname.endsWith('/.well-known/openid-configuration')) {
    const body = {
      issuer: origin,
      authorization_endpoint: `${origin}/authorize`,
      token_endpoint: `${origin}/token`,
    }
    return { status: 200, body }
  }
  if (!form?.get('code_verifier')) return { status: 400, body: { error: 'invalid_request' } }
  const { email, nonce } = JSON.parse(Buffer.from(form.get('code')!, 'base64url').toString()) as Grant
  const now = Math.floor(Date.now() / 1000)
  const claims = { iss: origin, aud: form.get('client_id'), sub: email, iat: now, exp: now + 600, nonce }
  return {
    status: 200,
    body: {
      token_type: 'Bearer',
      access_token: `stand-in-token:${email}`,
      ...(nonce && { id_token: `${base64({ alg: 'RS256' })}.${base64(claims)}.${base64('signature')}` }),
    },
  }
}
