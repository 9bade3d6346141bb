import type { Account } from './identity/accounts.ts'
import type { Store } from './store.ts'

export interface Session {
  email: string
  /** The password was right, the code of the second factor is still to come. */
  awaitsSecondFactor: boolean
}

export interface UploadedFile {
  content: Buffer
  mimeType: string
}

/** Everything that one stand-in backend knows. Each has its own, so tests never meet in it. */
export interface BackendState {
  store: Store
  accounts: Map<string, Account>
  sessions: Map<string, Session>
  /** How a call without a session is answered: the real backend uses both. */
  sessionOverStatus: 206 | 422
  /** Uploaded files by their address below "/files/"; sample files are drawn when they are asked for. */
  files: Map<string, UploadedFile>
  magicLinks: MagicLink[]
  now: () => Date
}

export interface MagicLink {
  email: string
  token: string
  used: boolean
}
