import { askForCompany, stayWithShownCompany } from '@/core/activeCompany'
import { appStore } from '@/core/appStore'
import { matchAppIcon } from '@/core/companyIcon'
import { defaultFilterOf } from '@/requests/inbox/defaultFilter'
import { eventBus } from '@/core/eventBus'
import { showLoading } from '@/core/loadingOverlay'
import { dropScreens } from '@/core/navigation'
import { backUpSettings, persistentStorage } from '@/core/persistentStorage'
import { renewSession } from '@/core/renewSession'
import { rootScope } from '@/core/rootScope'

/**
 * Loads the session of another company of the user's. Until it is there everything stays with the present one; from
 * then on no screen shows anything of the former.
 */
export async function switchCompany(id: string | undefined): Promise<void> {
  if (!id) return
  askForCompany(id)
  // The load hides it.
  showLoading()
  await renewSession()
  if (!stayWithShownCompany()) leaveFormerCompany()
}

/** Once another company's session is there: every screen but the one on show is built anew. */
export function leaveFormerCompany(): void {
  dropScreens()
  forgetInboxChoices()
  if (rootScope.company) void matchAppIcon(rootScope.company._id)
}

/** Another company has other kinds of request, and other people. */
function forgetInboxChoices(): void {
  rootScope.inboxMode = 'mine'
  appStore.actions.setInboxMode('mine')
  rootScope.defaultFilter = defaultFilterOf(rootScope.company)
  appStore.actions.setDefaultFilter(rootScope.defaultFilter)
  persistentStorage.set('filter', rootScope.defaultFilter)
  void backUpSettings()
  eventBus.emit('updateFilters')
}
