import { afterEach, expect, test, vi } from 'vitest'
import { codeFor, providerAnswer } from '../../e2e/openIdProvider'
import { isDeclined, openIdSignIn } from './openIdSignIn'

const returnAddress = 'app://signed-in'

/** The user signs in at the provider, which then calls the app back with what `change` makes of its answer. */
function signIn(change: (answer: URLSearchParams, asked: URLSearchParams) => void = () => {}) {
  vi.stubGlobal('fetch', async (url: string, { body }: { body?: URLSearchParams }) => {
    const answer = providerAnswer(url, body)
    return Response.json(answer.body, { status: answer.status })
  })
  const browser = {
    async visit(address: string) {
      const asked = new URL(address).searchParams
      const code = codeFor({ email: 'ana@peldra.example', nonce: asked.get('nonce') })
      const answer = new URLSearchParams({ code, state: asked.get('state')! })
      change(answer, asked)
      return `${returnAddress}?${answer}`
    },
  }
  return openIdSignIn(browser, {
    provider: 'https://peldra.okta.example',
    clientId: 'app-at-okta',
    scope: 'openid profile email',
    returnAddress,
  })
}

afterEach(() => vi.unstubAllGlobals())

test('the answer to the own request brings the tokens', async () => {
  expect(await signIn()).toMatchObject({ access_token: 'stand-in-token:ana@peldra.example' })
})

test.each([
  ['a foreign state', (answer) => answer.set('state', 'forged')],
  ['no state', (answer) => answer.delete('state')],
  [
    'an identity made for another request',
    (answer) => answer.set('code', codeFor({ email: 'eve', nonce: 'old' })),
  ],
  ['no identity at all', (answer) => answer.set('code', codeFor({ email: 'eve', nonce: null }))],
] satisfies [string, (answer: URLSearchParams) => void][])(
  'a return with %s is refused',
  async (_, change) => {
    await expect(signIn(change)).rejects.toThrow()
  },
)

test('a user who says no on the provider’s page is told apart from a failure', async () => {
  const refusal = signIn((answer) => {
    answer.delete('code')
    answer.set('error', 'access_denied')
  })
  expect(isDeclined(await refusal.catch((failure: unknown) => failure))).toBe(true)
})
