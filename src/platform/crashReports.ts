import { scriptedOr } from './scriptedPhone'

export interface CrashReports {
  /** Whose reports the following ones are. */
  setUser(email: string, details?: Record<string, string>): void
  log(message: string): void
}

/** The service that collects the reports is the company's to choose; it is connected here. Until then there is none. */
export const crashReports = scriptedOr<CrashReports | undefined>('crashReports', undefined)
