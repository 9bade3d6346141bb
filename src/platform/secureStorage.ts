import { Capacitor } from '@capacitor/core'
import { scriptedOr } from './scriptedPhone'

/** The phone's own store for secrets: the keychain, or what Android has in its place. */
export interface SecureStorage {
  get(key: string): Promise<string | null>
  set(key: string, value: string): Promise<void>
  remove(key: string): Promise<void>
}

/** Wrapped, for a plug-in by itself answers to every name, and a promise that ends in it would wait for its "then". */
const plugin = async () => {
  const { KeychainAccess, SecureStorage } = await import('@aparajita/capacitor-secure-storage')
  // Neither a backup nor another phone gets to see what is kept here.
  await SecureStorage.setDefaultKeychainAccess(KeychainAccess.whenUnlockedThisDeviceOnly)
  return { storage: SecureStorage }
}

/** Absent in a plain browser, which has no place where a secret is safe. */
export const secureStorage = scriptedOr<SecureStorage | undefined>(
  'secureStorage',
  Capacitor.isNativePlatform()
    ? {
        get: async (key) => (await plugin()).storage.getItem(key),
        set: async (key, value) => (await plugin()).storage.setItem(key, value),
        remove: async (key) => (await plugin()).storage.removeItem(key),
      }
    : undefined,
)
