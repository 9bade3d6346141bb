import { beforeEach, expect, test, vi } from 'vitest'

vi.hoisted(() => {
  const stored = new Map<string, string>()
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, text: string) => stored.set(key, text),
    clear: () => stored.clear(),
  })
  const nativeBackup = { save: async () => {}, load: async () => {} }
  const webView = { toLocalAddress: (address: string) => `local+${address}` }
  vi.stubGlobal('quorvelinPhone', { device: { platform: 'ios' }, nativeBackup, webView })
})

const { getBaseUrl, reachBackendThroughProxy } = await import('@/core/backendAddress')
const { persistentStorage } = await import('@/core/persistentStorage')
const { chooseBackendRoute, correctBackendRoute } = await import('./backendRoute')

beforeEach(() => {
  localStorage.clear()
  reachBackendThroughProxy(false)
})

test.each([
  ['12.4', false, 'somewhere', true, false],
  ['17.4', false, undefined, undefined, true],
  ['17.4', false, 'somewhere', true, true],
  ['17.4', true, 'somewhere', false, true],
  ['17.4', false, 'somewhere', undefined, undefined],
])(
  'iOS %s (simulator: %s) with the company %s and the proxy at %s goes on with %s',
  (version, isVirtual, company, before, after) => {
    if (company) persistentStorage.set('companyID', company)
    if (before !== undefined) persistentStorage.set('useLocalProxy', before)
    chooseBackendRoute({ uuid: '1', platform: 'ios', version, isVirtual })
    expect(persistentStorage.get('useLocalProxy') ?? undefined).toBe(after)
    expect(getBaseUrl().startsWith('local+')).toBe(after === true)
  },
)

test.each([
  ['12.4', false],
  ['17.4', true],
])('iOS %s answers a rejected session with the proxy at %s', (version, after) => {
  persistentStorage.set('companyID', 'somewhere')
  chooseBackendRoute({ uuid: '1', platform: 'ios', version, isVirtual: false })
  // Twice, as when several calls are rejected at once.
  correctBackendRoute()
  correctBackendRoute()
  expect(persistentStorage.get('useLocalProxy')).toBe(after)
  expect(getBaseUrl().startsWith('local+')).toBe(after)
  expect(getBaseUrl()).not.toContain('local+local+')
})
