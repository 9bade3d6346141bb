import { idOf } from '../ids.ts'

export interface CompanyAuthz {
  _id: string
  name: string
  role: 'employee' | 'company' | 'admin'
}

/** Somebody who can sign in. One address is one account, also with an employee record in several companies. */
export interface Account {
  _id: string
  email: string
  password: string
  language: string
  /** The company that opens first. */
  companies_id: string
  companiesAuthz: CompanyAuthz[]
  isHumanResources: boolean
  /** The code that a second factor asks for; without it the password is enough. */
  secondFactorCode?: string
  /** Terms accepted so far; absent while nothing was ever asked. */
  gdpr?: Record<string, unknown>[]
  /** False for people who have still to accept the privacy terms. */
  hasSettledTerms: boolean
  /** Terms written by the backend itself, shown in place of the app's own. */
  gdprMessage?: Record<string, unknown>
  /** A sign-in from a new device waits to be acknowledged. */
  hasNewLogin: boolean
  lastAccess?: string
  loginDate?: string
}

export function userIdOf(email: string): string {
  return idOf(`user:${email}`)
}
