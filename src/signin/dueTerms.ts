import { md5 } from 'js-md5'
import type { GdprMessage, WhoAmI } from '@/core/types'

export interface Terms {
  title: string
  body: string
}

export interface DueTerms extends Terms {
  /** The backend's own terms, when those are the ones to accept. */
  message?: GdprMessage
  /** The user has accepted others before. */
  areNew: boolean
}

/** Compared with what earlier versions of the app have sent: text, letter case and encoding can never change. */
export const checksumOf = ({ title, body }: Terms): string => md5(title + body)

/** The terms that the user has still to accept in this company: the backend's, or else the app's own. */
export function dueTerms(whoAmI: WhoAmI, companyId: string, own: Terms): DueTerms | undefined {
  const { no_update_gdpr, gdpr_message: message, gdpr } = whoAmI
  if (no_update_gdpr) return undefined
  if (message) return { title: message.title, body: message.body, message, areNew: true }
  const checksum = checksumOf(own)
  const isAccepted = gdpr?.some((entry) => entry.companies_id === companyId && entry.checksum === checksum)
  return isAccepted ? undefined : { ...own, areNew: Boolean(gdpr) }
}
