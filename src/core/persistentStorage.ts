import { nativeBackup } from '@/platform/nativeBackup'
import type { InboxFilter, ReadDocumentsMap } from './types'

/** Shared by everything the app keeps on the phone. */
export const storageKeyPrefix = 'quorvelin-'

/** What the app remembers between two starts. */
export interface PersistedSettings {
  userEmail: string
  /** Its presence means that somebody is signed in. */
  userID: string
  companyID: string
  language: string
  /** The last push registration; it survives logout, so that the next sign-in can use it. */
  token: string
  /** The last user's notifications could not be called off, so the phone takes none until somebody signs in. */
  isPushStopped: boolean
  /** Where a tapped notification or a link leads, until it has been followed. */
  notification: PushPayload
  touchIdEnabled: boolean
  useLocalProxy: boolean
  company_color: string
  customCompanyLogoPath: string
  customLogoName: string
  filter: InboxFilter
  read_documents_map: ReadDocumentsMap
  localPDFViewer: boolean
  signedWithGoogle: boolean
}

/** What a notification or a link is about. */
export interface PushPayload {
  foreground?: boolean
  companies_id?: string
  company?: { _id: string; name?: string }
  entity?: string
  type?: string
  value?: {
    _id?: string
    type?: string
    subtype?: string
    employees_id?: string
    date?: string
    startDate?: string
    name?: string
    portfolio_template_id?: string
  }
  requests_id?: string
}

type Key = keyof PersistedSettings

const kinds: Record<Key, 'string' | 'boolean' | 'object'> = {
  userEmail: 'string',
  userID: 'string',
  companyID: 'string',
  language: 'string',
  token: 'string',
  isPushStopped: 'boolean',
  notification: 'object',
  touchIdEnabled: 'boolean',
  useLocalProxy: 'boolean',
  company_color: 'string',
  customCompanyLogoPath: 'string',
  customLogoName: 'string',
  filter: 'object',
  read_documents_map: 'object',
  localPDFViewer: 'boolean',
  signedWithGoogle: 'boolean',
}

export const persistentStorage = {
  set<K extends Key>(key: K, value: PersistedSettings[K]): void {
    localStorage.setItem(storageKeyPrefix + key, JSON.stringify(value))
  },
  /** What cannot be read counts as absent: the app starts with these values, and must start. */
  get<K extends Key>(key: K): PersistedSettings[K] | null {
    try {
      const value: unknown = JSON.parse(localStorage.getItem(storageKeyPrefix + key) ?? 'null')
      return typeof value === kinds[key] ? (value as PersistedSettings[K]) : null
    } catch {
      return null
    }
  },
  getWithoutDeserializer: (key: Key): string | null => localStorage.getItem(storageKeyPrefix + key),
  remove: (key: Key): void => localStorage.removeItem(storageKeyPrefix + key),
  reset(): void {
    for (const key of Object.keys(localStorage)) {
      if (key.startsWith(storageKeyPrefix)) localStorage.removeItem(key)
    }
  },
}

const backupName = 'quorvelin-prefs'

/** Whoever changes a setting that must survive also calls this; the storage itself never does. */
export async function backUpSettings(): Promise<void> {
  try {
    await nativeBackup?.save(backupName)
  } catch (error) {
    console.warn('The settings could not be backed up', error)
  }
}

export async function restoreSettings(): Promise<void> {
  try {
    await nativeBackup?.load(backupName)
  } catch (error) {
    console.warn('The settings could not be restored', error)
  }
}
