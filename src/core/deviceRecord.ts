import { CrudService } from '@/core/CrudService'
import { persistentStorage } from '@/core/persistentStorage'
import type { BackendRecord } from '@/core/types'
import { appInfo } from '@/platform/appInfo'
import type { DeviceInfo } from '@/platform/device'
import { pushRegistration } from '@/platform/push'

/** How the backend knows this phone, and to whom its notifications go. */
export interface DeviceRegistration extends BackendRecord, Partial<DeviceInfo> {
  username?: string
  /** The push registration. */
  token?: string
  token_error?: string
  appVersion?: string
  buildNumber?: string
}

/** One for the whole run of the app, changed in place and always sent whole. */
export const deviceRecord: DeviceRegistration = {}

/**
 * Without an id, as in a browser, the record never leaves the phone; nor before somebody has signed in, for the answer
 * would be that there is no session. Whether the backend knows all there is to know; few mind a failure.
 */
export async function sendDeviceRecord(): Promise<boolean> {
  if (!deviceRecord._id || !persistentStorage.get('userID')) return true
  try {
    await new CrudService('devices').upsert({ ...deviceRecord })
    return true
  } catch {
    console.log('The device record could not be sent')
    return false
  }
}

/** The app's version follows when the phone tells it. */
export function describeDevice(info: DeviceInfo): void {
  Object.assign(deviceRecord, info, { _id: info.uuid })
  appInfo?.()
    .then(({ version, build }) => Object.assign(deviceRecord, { appVersion: version, buildNumber: build }))
    .catch(() => console.log('The version of the app is unknown'))
}

/** Sends this phone's notifications to the signed-in user. */
export function registerUser(): void {
  deviceRecord.username = persistentStorage.get('userEmail') ?? undefined
  deviceRecord.token ??= persistentStorage.get('token') ?? undefined
}

/** At sign-out; the stored registration stays for the next user. */
export function unregisterUser(): Promise<boolean> {
  delete deviceRecord.username
  delete deviceRecord.token
  return sendDeviceRecord()
}

const noteFailure = () => console.log('The push registration could not be changed')

/** The backend still has the phone among the devices of somebody who has left: nothing may reach it any more. */
export function stopPush(): void {
  if (!persistentStorage.get('token')) return
  persistentStorage.remove('token')
  persistentStorage.set('isPushStopped', true)
  pushRegistration?.drop().catch(noteFailure)
}

/** The backend then has the phone among the new user's devices. */
export function renewPush(): void {
  if (!persistentStorage.get('isPushStopped')) return
  persistentStorage.remove('isPushStopped')
  pushRegistration?.renew().catch(noteFailure)
}
