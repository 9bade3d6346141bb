// @vitest-environment happy-dom
import { AxiosError, type InternalAxiosRequestConfig } from 'axios'
import { beforeEach, expect, test, vi } from 'vitest'
import { http } from '@/core/http'
import { go } from '@/core/navigation'
import { persistentStorage } from '@/core/persistentStorage'
import { rootScope } from '@/core/rootScope'
import { deviceRecord } from '@/core/deviceRecord'
import { LoginService } from './LoginService'
import { logoutUser } from './logout'
import { userLogin } from './userLogin'

vi.mock('@/core/navigation', () => ({ go: vi.fn(async () => {}) }))
vi.mock('@/l10n/translator', () => ({
  applyLanguage: async (code: string) => persistentStorage.set('language', code),
}))
vi.mock('@/core/loadingOverlay', () => ({ showLoading: () => {}, hideLoading: () => {} }))
vi.spyOn(console, 'log').mockImplementation(() => {})

/** What the backend hears, in its order; a sign-out can fail, and the device record can take its time. */
let calls: [string, unknown?][]
let logoutStatus: number
let deviceStatus: number
const drop = vi.hoisted(() => vi.fn(async () => {}))
vi.mock('@/platform/push', () => ({ pushRegistration: { drop, renew: async () => {} } }))

async function answer(config: InternalAxiosRequestConfig) {
  const address = new URL(config.url!).pathname
  if (address.endsWith('/logout')) {
    calls.push(['logout'])
    if (logoutStatus >= 300) throw new AxiosError('refused')
  } else {
    await new Promise((resolve) => setTimeout(resolve, 20))
    calls.push(['device', JSON.parse(config.data as string)])
    if (deviceStatus >= 300) {
      const reply = { status: deviceStatus, data: {}, statusText: '', headers: {}, config }
      throw new AxiosError('refused', 'ERR', config, undefined, reply)
    }
  }
  return { status: 200, data: { _id: 'phone-1' }, statusText: '', headers: {}, config }
}

const ana = { _id: 'u1', email: 'ana@miravalle.example', companies_id: 'c1', language: 'fr' }

beforeEach(async () => {
  localStorage.clear()
  http.defaults.adapter = answer
  logoutStatus = deviceStatus = 200
  drop.mockClear()
  persistentStorage.set('token', 'push-1')
  Object.assign(deviceRecord, { _id: 'phone-1' })
  Object.assign(userLogin, { email: 'colleague@miravalle.example', password: 'typed' })
  calls = []
  await LoginService.logUserIn(ana, userLogin.email)
  await vi.waitFor(() => expect(calls).toHaveLength(1))
})

test('the user of the reply is remembered, not the one whose address was typed', () => {
  const stored = (['userEmail', 'userID', 'companyID', 'language'] as const).map(persistentStorage.get)
  expect(stored).toEqual([ana.email, 'u1', 'c1', 'fr'])
  expect(calls).toEqual([['device', expect.objectContaining({ username: ana.email, token: 'push-1' })]])
  expect(userLogin).toEqual({ email: 'colleague@miravalle.example', password: null })
  expect(go).toHaveBeenLastCalledWith('loadingData', {}, { root: true, reload: true })
})

test.each([
  [false, 'newSignIn', ['quorvelin-language', 'quorvelin-token']],
  [true, 'signIn', ['quorvelin-token']],
])('a sign-out (terms rejected: %s) ends on %s and leaves %j', async (isRejection, screen, left) => {
  rootScope.employee = { _id: 'e1' } as never
  calls = []
  await logoutUser(isRejection)
  // The phone must be out of the user's devices before the session is gone.
  expect(calls.map(([name]) => name)).toEqual(['device', 'logout'])
  expect(calls[0][1]).not.toHaveProperty('token')
  expect(calls[0][1]).not.toHaveProperty('username')
  expect(Object.keys(localStorage).sort()).toEqual(left)
  expect(rootScope.employee).toBeUndefined()
  expect(go).toHaveBeenLastCalledWith(screen, {}, { root: true })
})

test('a sign-out that the backend has not heard keeps the session and its notifications', async () => {
  logoutStatus = 500
  await expect(logoutUser(false)).rejects.toThrow()
  expect(persistentStorage.get('userID')).toBe('u1')
  await vi.waitFor(() => expect(calls.at(-1)![1]).toMatchObject({ username: ana.email, token: 'push-1' }))
})

test.each([
  ['a phone that stays among his devices', 500, ['device', 'logout']],
  ['a session that has run out', 422, ['device']],
])('a sign-out with %s ends at once, and his notifications end on the phone', async (_, status, heard) => {
  deviceStatus = status
  calls = []
  const start = Date.now()
  await logoutUser(false)
  expect(Date.now() - start).toBeLessThan(1000)
  expect(calls.map(([name]) => name)).toEqual(heard)
  expect(drop).toHaveBeenCalledOnce()
  expect(persistentStorage.get('token')).toBeNull()
  expect(persistentStorage.get('userID')).toBeNull()
})

test('whoever signs in after a session that has run out finds nothing of its user', async () => {
  persistentStorage.set('touchIdEnabled', true)
  await LoginService.logUserIn(ana)
  expect(persistentStorage.get('touchIdEnabled')).toBe(true)
  await LoginService.logUserIn({ _id: 'u2', email: 'leo@miravalle.example', companies_id: 'c1' })
  expect(persistentStorage.get('touchIdEnabled')).toBeNull()
  expect(persistentStorage.get('userID')).toBe('u2')
  expect(persistentStorage.get('token')).toBe('push-1')
})
