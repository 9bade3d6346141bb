import { computed } from 'vue'
import { appStore } from '@/core/appStore'
import { isNewViewsUser } from '@/core/companies'
import { isItMe } from '@/core/people'
import { appLoadRequests } from '@/core/requestList'
import { rootScope } from '@/core/rootScope'
import type { InboxMode, Request } from '@/core/types'
import { t } from '@/l10n/translator'
import { showErrorMessage } from '@/widgets/toasts'
import { NewRequestCtrl } from '../menu/NewRequestCtrl'
import { hasRequestScreen, openRequest } from '../requestScreen'
import { InboxFilterCtrl } from './InboxFilterCtrl'

/** The list of requests: one's own, or those of the people that one decides for. */
export function InboxCtrl() {
  const { addFormalityModal } = NewRequestCtrl()
  const inboxFilter = InboxFilterCtrl()

  const hasOwnRequests = () => Boolean(rootScope.employee?._id || rootScope.whoAmI?.all_employees_id?.length)
  // Whoever has no employee record, such as the company's own user, would look at an empty list.
  const firstMode: InboxMode = hasOwnRequests() ? 'mine' : 'theirs'
  rootScope.inboxMode = firstMode
  appStore.actions.setInboxMode(firstMode)

  const isMine = ({ is_own, employees_id }: Request) => Boolean(is_own) || isItMe(employees_id)
  const viewModeFilter = (request: Request) => isMine(request) === (rootScope.inboxMode === 'mine')

  const filteredRequests = computed(() =>
    (rootScope.requests ?? []).filter(
      (request) => viewModeFilter(request) && inboxFilter.takeFilterIntoAaccount(request),
    ),
  )

  async function refreshRequests(): Promise<void> {
    try {
      await appLoadRequests()
    } catch {
      showErrorMessage(t('toasts.error_try_again'))
    }
  }
  // Without a list the layout is loading it already.
  if (rootScope.requests && !isNewViewsUser()) {
    appLoadRequests().catch(() => console.log('The requests could not be renewed'))
  }

  return {
    ...inboxFilter,
    addFormalityModal,
    hasOwnRequests,
    filteredRequests,
    refreshRequests,
    canOpen: (request: Request) => hasRequestScreen(request, rootScope.company),
    navigateTo: (request: Request) => openRequest(request, rootScope.company),
  }
}
