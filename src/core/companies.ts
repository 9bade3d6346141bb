import { findBy } from './lookup'
import { persistentStorage } from './persistentStorage'
import { rootScope } from './rootScope'
import { settings } from './settings'
import type { Company } from './types'

/** The related company with that id. Without related companies everything belongs to the active one. */
export function getCompany(id?: string): Company | undefined {
  const { company, has_related_companies, all_companies } = rootScope
  return has_related_companies && id && id !== company?._id ? findBy(all_companies, '_id', id) : company
}

export const hasEnrolledVantrel = (company: Company | undefined): boolean => Boolean(company?.vantrel_enabled)

/** Whether the newer views are switched on for the user. */
export function isNewViewsUser(): boolean {
  try {
    return settings.newViewsUserEmails.includes(persistentStorage.get('userEmail') ?? '')
  } catch {
    return false
  }
}
