import { beforeEach, expect, test, vi } from 'vitest'

const change = vi.fn(async (_name: string | undefined) => {})
const stored = new Map<string, string>()
vi.stubGlobal('localStorage', {
  getItem: (key: string) => stored.get(key) ?? null,
  setItem: (key: string, value: string) => stored.set(key, value),
  removeItem: (key: string) => stored.delete(key),
})
vi.mock('@/core/settings', () => ({ settings: { iconCompanyId: 'tolmira' } }))
vi.mock('@/platform/appIcon', () => ({ appIcon: { isSupported: async () => true, change } }))
const { matchAppIcon } = await import('./companyIcon')

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  stored.clear()
})

test.each([
  ['tolmira', undefined, ['tolmira-icon'], '"tolmira-icon"'],
  ['tolmira', 'tolmira-icon', ['tolmira-icon'], '"tolmira-icon"'], // set anew at each sign-in
  ['another', 'tolmira-icon', [undefined], undefined],
  ['another', undefined, [], undefined], // nothing to take off, so no notice of the phone
])('company %s with the icon %s before', async (company, before, changes, after) => {
  if (before) stored.set('quorvelin-customLogoName', JSON.stringify(before))
  const done = matchAppIcon(company)
  await vi.runAllTimersAsync()
  await done
  expect(change.mock.calls.flat()).toEqual(changes)
  expect(stored.get('quorvelin-customLogoName')).toBe(after)
})
