import { CrudService } from '@/core/CrudService'
import { persistentStorage } from '@/core/persistentStorage'
import type { BackendRecord } from '@/core/types'
import { appInfo } from '@/platform/appInfo'
import type { DeviceInfo } from '@/platform/device'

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
 * would be that there is no session. Nobody minds a failure.
 */
export async function sendDeviceRecord(): Promise<void> {
  if (!deviceRecord._id || !persistentStorage.get('userID')) return
  try {
    await new CrudService('devices').upsert({ ...deviceRecord })
  } catch {
    console.log('The device record could not be sent')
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
export function unregisterUser(): Promise<void> {
  delete deviceRecord.username
  delete deviceRecord.token
  return sendDeviceRecord()
}
