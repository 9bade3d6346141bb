import { Capacitor } from '@capacitor/core'
import { PushNotifications, type PushNotificationSchema } from '@capacitor/push-notifications'
import { scriptedOr } from './scriptedPhone'

export interface PushNotification {
  message: string
  data: Record<string, unknown> & { foreground: boolean }
}

export interface PushListeners {
  /** A new registration, by which the backend reaches this phone. */
  registered(id: string): void
  failed(message: string): void
  /** One that arrives while the app is in use, or that the user has tapped. */
  notified(notification: PushNotification): void
}

/** Android hands over every value as text, records as their JSON. */
function readValue(value: unknown): unknown {
  if (typeof value !== 'string' || !/^[[{]/.test(value)) return value
  try {
    return JSON.parse(value)
  } catch {
    return value
  }
}

export function readNotification(
  { body, data }: Pick<PushNotificationSchema, 'body' | 'data'>,
  foreground: boolean,
): PushNotification {
  const values = Object.entries((data ?? {}) as Record<string, unknown>)
  const read = Object.fromEntries(values.map(([name, value]) => [name, readValue(value)]))
  return { message: body ?? String(read.body ?? ''), data: { ...read, foreground } }
}

/** Absent in a plain browser. `isWanted` false only listens, until the registration is renewed. */
export const registerForPush = scriptedOr<
  ((listeners: PushListeners, isWanted: boolean) => Promise<void>) | undefined
>(
  'registerForPush',
  Capacitor.isNativePlatform()
    ? async ({ registered, failed, notified }, isWanted) => {
        await PushNotifications.addListener('registration', ({ value }) => registered(value))
        await PushNotifications.addListener('registrationError', ({ error }) => failed(error))
        await PushNotifications.addListener('pushNotificationReceived', (notification) =>
          notified(readNotification(notification, true)),
        )
        await PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) =>
          notified(readNotification(notification, false)),
        )
        const { receive } = await PushNotifications.requestPermissions()
        if (receive === 'granted' && isWanted) await PushNotifications.register()
      }
    : undefined,
)

/** Ends the phone's registration, with which every notification to it ends, and takes out a new one. */
export const pushRegistration = scriptedOr<{ drop(): Promise<void>; renew(): Promise<void> } | undefined>(
  'pushRegistration',
  Capacitor.isNativePlatform()
    ? { drop: () => PushNotifications.unregister(), renew: () => PushNotifications.register() }
    : undefined,
)
