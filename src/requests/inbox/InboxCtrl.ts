import { computed, onScopeDispose } from 'vue'
import { isNewViewsUser } from '@/core/companies'
import { eventBus } from '@/core/eventBus'
import { isItMe } from '@/core/people'
import { appLoadRequests, renewRequests } from '@/core/requestList'
import { rootScope } from '@/core/rootScope'
import type { InboxMode, Request } from '@/core/types'
import { t } from '@/l10n/translator'
import { SingleModal } from '@/widgets/modals/singleModal'
import { showErrorMessage } from '@/widgets/messages/toasts'
import { NewRequestCtrl } from '../menu/NewRequestCtrl'
import { hasRequestScreen, openRequest } from '../requestScreen'
import { callsForValidation, validationGroups } from './bulkRules'
import { InboxFilterCtrl } from './InboxFilterCtrl'

/** The list of requests: one's own, or those of the people that one decides for. */
export function InboxCtrl() {
  const { addFormalityModal } = NewRequestCtrl()
  const inboxFilter = InboxFilterCtrl()

  const isEmployee = () => Boolean(rootScope.employee?._id || rootScope.whoAmI?.all_employees_id?.length)
  // Whoever has no employee record, such as the company's own user, would look at an empty list.
  const firstMode: InboxMode = isEmployee() ? 'mine' : 'theirs'
  rootScope.inboxMode = firstMode

  const isMine = ({ is_own, employees_id }: Request) => Boolean(is_own) || isItMe(employees_id)
  const requestsOfMode = computed(() => {
    const isAskedFor = rootScope.inboxMode === 'mine'
    return (rootScope.requests ?? []).filter((request) => isMine(request) === isAskedFor)
  })
  const filteredRequests = computed(() => inboxFilter.takeFilterIntoAaccount(requestsOfMode.value))

  async function refreshRequests(): Promise<void> {
    try {
      await appLoadRequests()
    } catch {
      showErrorMessage(t('toasts.error_try_again'))
    }
  }
  function renew(load = renewRequests): void {
    // Without a list the layout is loading it already.
    if (!rootScope.requests || isNewViewsUser()) return
    load().catch(() => console.log('The requests could not be renewed'))
  }
  renew(appLoadRequests)
  onScopeDispose(eventBus.on('renewInbox', () => renew()))

  const validation = SingleModal()
  /** False while none of the listed requests calls for it. */
  const thereIsBulkValidateRequestPending = computed(() => filteredRequests.value.some(callsForValidation))
  const validateSelected = () =>
    validation.open(() => import('./ValidateRequestsModal.vue'), {
      groups: validationGroups(filteredRequests.value),
    })

  return {
    ...inboxFilter,
    thereIsBulkValidateRequestPending,
    validateSelected,
    addFormalityModal,
    isEmployee,
    filteredRequests,
    refreshRequests,
    canOpen: (request: Request) => hasRequestScreen(request, rootScope.company),
    navigateTo: (request: Request) => openRequest(request, rootScope.company),
  }
}
