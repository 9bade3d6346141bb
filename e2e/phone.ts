import type { Page } from 'playwright-core'
import { samplePassword } from '../backend/sample/samplePeople.ts'
import type { PersistedSettings, PushPayload } from '../src/core/persistentStorage.ts'
import type { BiometricState, Biometrics } from '../src/platform/biometrics.ts'
import type { Camera } from '../src/platform/camera.ts'
import type { DeviceFacility } from '../src/platform/device.ts'
import type { Display } from '../src/platform/display.ts'
import type { Link } from '../src/platform/links.ts'
import type { NativeBackup } from '../src/platform/nativeBackup.ts'
import type { Position } from '../src/platform/position.ts'
import type { PushListeners } from '../src/platform/push.ts'
import type { useApp } from './app.ts'

export interface PhoneScript {
  platform: 'android' | 'ios'
  version?: string
  biometrics?: BiometricState
  /** What an earlier run of the app has left in the native backup, while the web view has lost it. */
  backup?: Partial<PersistedSettings>
  /** What has opened the app, the first time only. */
  openedBy?: { link: Link } | { notification: PushPayload }
  /** Without one the phone does not tell where it is. */
  position?: Position
  /** Addresses of the pictures that the camera and the library give, one after another; then the user takes none. */
  pictures?: string[]
}

/** What a test does to the phone: `page.evaluate(() => quorvelinPhone.tap(...))`. */
export interface PhoneInHand {
  tap(notification: PushPayload): void
  receive(message: string): void
  openLink(link: Link): void
  /** Answers the biometric check that the phone is showing. */
  answerCheck(passes: boolean): void
  vibrations: number[]
  copied: string[]
  /** The pictures whose files have been deleted. */
  dropped: string[]
  /** A brightness of -1 is the phone's own. */
  screen: { brightness: number; awake: boolean }
}

/** Runs inside the page, so it knows nothing of this file but its argument. */
function installPhone({
  platform,
  version = '17.4',
  biometrics,
  backup,
  openedBy,
  position,
  pictures = [],
}: PhoneScript): void {
  const isFirstStart = !sessionStorage.getItem('phone-started')
  sessionStorage.setItem('phone-started', 'yes')
  if (backup && isFirstStart) {
    const stored = Object.entries(backup).map(([key, value]) => [`quorvelin-${key}`, JSON.stringify(value)])
    sessionStorage.setItem('quorvelin-prefs', JSON.stringify(Object.fromEntries(stored)))
  }
  const opener = isFirstStart ? openedBy : undefined
  const check = { answer: (_passes: boolean) => {} }
  let push: PushListeners | undefined
  let followLink = (_link: Link) => {}
  const vibrations: number[] = []
  const copied: string[] = []
  const dropped: string[] = []
  const screen = { brightness: -1, awake: false }

  const device: DeviceFacility = {
    platform,
    info: async () => ({ uuid: 'phone-1', version, isVirtual: false, platform }),
    preferredLanguage: async () => navigator.language,
  }
  const nativeBackup: NativeBackup = {
    save: async (name) => sessionStorage.setItem(name, JSON.stringify({ ...localStorage })),
    load: async (name) => Object.assign(localStorage, JSON.parse(sessionStorage.getItem(name) ?? '{}')),
  }
  const checks: Biometrics = {
    state: async () => biometrics ?? 'missing',
    verify: () =>
      new Promise((resolve, reject) => {
        check.answer = (passes) => (passes ? resolve() : reject(new Error('not recognised')))
      }),
  }
  const camera: Camera = {
    takePicture: async () => pictures.shift(),
    cleanUp: async (picture = 'all') => void dropped.push(picture),
  }
  const display: Display = {
    brightness: async () => screen.brightness,
    setBrightness: async (value) => void (screen.brightness = value),
    keepAwake: async (awake) => void (screen.awake = awake),
  }
  const inHand: PhoneInHand = {
    tap: (notification) => push?.notified({ message: '', data: { ...notification, foreground: false } }),
    receive: (message) => push?.notified({ message, data: { foreground: true } }),
    openLink: (link) => followLink(link),
    answerCheck: (passes) => check.answer(passes),
    vibrations,
    copied,
    dropped,
    screen,
  }
  globalThis.quorvelinPhone = {
    ...inHand,
    device,
    nativeBackup,
    biometrics: checks,
    camera,
    display,
    copyText: async (text: string) => void copied.push(text),
    appInfo: async () => ({ version: '1.0.0', build: '7' }),
    currentPosition: async () => position ?? Promise.reject(new Error('no position')),
    vibrate: (milliseconds: number) => vibrations.push(milliseconds),
    onLink(listener: typeof followLink) {
      followLink = listener
      if (opener && 'link' in opener) listener(opener.link)
    },
    async registerForPush(listeners: PushListeners) {
      push = listeners
      listeners.registered('push-registration')
      if (opener && 'notification' in opener) inHand.tap(opener.notification)
    },
  }
}

/** For `open({ before: ... })`: the phone on which the app finds itself. */
export const phone = (script: PhoneScript): string => `(${installPhone})(${JSON.stringify(script)})`

/** What a phone and its web view hold of somebody who has signed in at an earlier start. */
export async function earlierSignIn(address: string, email: string) {
  const reply = await fetch(`${address}/login`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ email, password: samplePassword }),
  })
  const user = (await reply.json()) as { _id: string; companies_id: string }
  const [name, value] = reply.headers.getSetCookie()[0].split(';')[0].split('=')
  const cookie = { name, value, domain: new URL(address).hostname, path: '/' }
  const storageState = {
    cookies: [{ ...cookie, expires: -1, httpOnly: true, secure: false, sameSite: 'Lax' as const }],
    origins: [],
  }
  const backup: Partial<PersistedSettings> = {
    userEmail: email,
    userID: user._id,
    companyID: user.companies_id,
  }
  return { backup, storageState }
}

/** The ids of the requests of a kind in the person's list, or of those among them that hold a text. */
export async function requestsOf(address: string, email: string, type: string, text = ''): Promise<string[]> {
  const { backup, storageState } = await earlierSignIn(address, email)
  const [{ name, value }] = storageState.cookies
  const reply = await fetch(`${address}/api/requests?list=true&companies_id=${backup.companyID}`, {
    headers: { cookie: `${name}=${value}` },
  })
  const requests = (await reply.json()) as { _id: string; type: string }[]
  return requests
    .filter((request) => request.type === type && JSON.stringify(request).includes(text))
    .map(({ _id }) => _id)
}

/** Somebody decides on a request elsewhere, on another phone or at a desk. */
export async function decideElsewhere(
  address: string,
  email: string,
  action: 'close' | 'reject' | 'cancel',
  id: string,
): Promise<void> {
  const { storageState } = await earlierSignIn(address, email)
  const [{ name, value }] = storageState.cookies
  const reply = await fetch(`${address}/api/requests/${id}?action=${action}`, {
    method: 'PUT',
    headers: { cookie: `${name}=${value}`, 'content-type': 'application/json' },
    body: JSON.stringify({ _id: id, _patch: {} }),
  })
  if (!reply.ok) throw new Error(`${action} was refused: ${await reply.text()}`)
}

/** The phone of somebody who has used the app before; its web view has lost everything since. */
export async function openAgain(
  app: ReturnType<typeof useApp>,
  email: string,
  script: PhoneScript,
  settings: Partial<PersistedSettings> = {},
): Promise<Page> {
  const { backup, storageState } = await earlierSignIn(app.address, email)
  const before = phone({ ...script, backup: { ...backup, ...settings } })
  return app.open({ storageState, before, bridged: script.platform })
}
