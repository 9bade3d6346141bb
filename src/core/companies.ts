import { findBy } from './lookup'
import { persistentStorage } from './persistentStorage'
import { rootScope } from './rootScope'
import { settings } from './settings'
import type { Company } from './types'

/**
 * The company with that id, the active one without any. Of a company outside the group nothing is known here: its requests
 * must not be judged by the rules of another.
 */
export function getCompany(id?: string): Company | undefined {
  const { company, all_companies } = rootScope
  return id && id !== company?._id ? findBy(all_companies, '_id', id) : company
}

/** The active company and those related to it: their requests come in one list. */
export function companiesInReach(): Company[] {
  const { company, all_companies = [] } = rootScope
  return company ? [company, ...all_companies.filter(({ _id }) => _id !== company._id)] : []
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
