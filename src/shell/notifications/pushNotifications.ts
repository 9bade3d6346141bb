/*
 * Registers the phone for push messages and acts on those that arrive. startPush hands three
 * callbacks to the platform: registered and failed write their result into the shared deviceRecord
 * and send it, while notified shows a toast for a foreground message and otherwise lets
 * followTarget lead to what it is about.
 */
import { backUpSettings, persistentStorage, type PushPayload } from '@/core/persistentStorage'
import { settings } from '@/core/settings'
import { crashReports } from '@/platform/crashReports'
import { isAndroid } from '@/platform/device'
import { phoneEvents } from '@/platform/phoneEvents'
import { registerForPush, type PushNotification } from '@/platform/push'
import { showToast } from '@/platform/toast'
import { vibrate } from '@/platform/vibration'
import { deviceRecord, sendDeviceRecord } from '@/core/deviceRecord'
import { chooseCompany } from './companyOfNotification'
import { followTarget } from './followTarget'

function registered(id: string): void {
  deviceRecord.token = id
  persistentStorage.set('token', id)
  void sendDeviceRecord()
  void backUpSettings()
}

function failed(message: string): void {
  deviceRecord.token_error = message
  void sendDeviceRecord()
  crashReports?.log('error when trying to register the device for push notifications')
}

/** The open screens look again at what they show, as after a return to the app. */
async function announce(message: string): Promise<void> {
  try {
    await showToast(message, { duration: 'long', position: 'top', tone: 'light' })
  } catch {
    console.log('error showing message')
    // Without its toast a message neither vibrates nor makes the screens refresh.
    return
  }
  vibrate(500)
  phoneEvents.emit('resume')
}

function notified({ message, data }: PushNotification): void {
  if (data.foreground) void announce(message)
  else void followTarget(data as PushPayload, chooseCompany)
}

export async function startPush(): Promise<void> {
  // Without a push project Android would end the app.
  if (isAndroid() && !settings.pushSenderId) return
  try {
    // Where registerForPush is undefined, the optional call does nothing, and failed is not called
    // either.
    await registerForPush?.({ registered, failed, notified }, !persistentStorage.get('isPushStopped'))
  } catch (error) {
    // A rejected registration is recorded just like one reported through the callback.
    failed(error instanceof Error ? error.message : String(error))
  }
}
