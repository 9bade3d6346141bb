import { backUpSettings, persistentStorage } from './persistentStorage'
import { appLoadRequests } from './requestList'
import { rootScope } from './rootScope'

/** The session that is loaded next belongs to this company. */
export function askForCompany(id: string): void {
  persistentStorage.set('companyID', id)
  void backUpSettings()
}

/**
 * What the user does must not go to a company that was asked for and could not be loaded, nor may its requests stand
 * in the list, in case that was on its way meanwhile. Tells whether there was such a company.
 */
export function stayWithShownCompany(): boolean {
  if (!rootScope.company || rootScope.company._id === persistentStorage.get('companyID')) return false
  askForCompany(rootScope.company._id)
  if (rootScope.requests) appLoadRequests().catch(() => console.log('The former list stays'))
  return true
}
