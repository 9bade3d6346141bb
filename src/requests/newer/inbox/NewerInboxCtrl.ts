import { computed, onScopeDispose, ref, watch } from 'vue'
import { hasCompanyRole, isBossOfAnyone } from '@/core/AccessHelpers'
import { appStore } from '@/core/appStore'
import { eventBus } from '@/core/eventBus'
import type { InboxMode } from '@/core/types'
import { i18n } from '@/l10n/translator'
import { showErrorToast } from '@/widgets/messages/toasts'
import { callsForValidation } from '../../inbox/bulkRules'
import { listQuery } from './listQuery'
import { requestPages } from './requestPages'
import { RequestsFilterStore } from './RequestsFilterStore'

/** The newer list of requests: one's own, or those of the people that one decides for. */
export function NewerInboxCtrl() {
  const { state, actions } = appStore
  const pages = requestPages()
  const { records } = pages
  const mode = ref<InboxMode>('mine')

  const ownIds = computed(() => state.whoAmI.all_employees_id ?? [])
  const isOnlyManager = computed(isBossOfAnyone)
  const seesCompany = computed(() => hasCompanyRole('company'))

  const segments = computed(() => {
    const isSomebody = Boolean(state.employee._id || ownIds.value.length)
    if (!isSomebody || !(isOnlyManager.value || seesCompany.value)) return []
    return [
      ...(ownIds.value.length ? [{ code: 'mine', label: i18n.t('inbox-personal-label') }] : []),
      seesCompany.value
        ? { code: 'all', label: i18n.t('inbox-all-label') }
        : { code: 'theirs', label: i18n.t('inbox-team-label') },
    ]
  })

  /** Whoever has no requests of his own would look at an empty list. */
  function firstMode(): InboxMode {
    if (ownIds.value.length) return 'mine'
    if (seesCompany.value) return 'all'
    return state.employee._id && !isOnlyManager.value ? 'mine' : 'theirs'
  }

  function query() {
    const { filter } = RequestsFilterStore
    return listQuery(mode.value === 'mine' ? { ...filter, employees_id: ownIds.value } : filter)
  }

  /** The list itself tells when there is nothing to show for it. */
  const load = (staysMeanwhile = false) =>
    pages.loadFirst(query(), { staysMeanwhile }).catch((failure: unknown) => {
      console.log('The requests could not be loaded')
      return failure
    })

  function setMode(chosen: InboxMode) {
    mode.value = chosen
    actions.setInboxMode(chosen)
    // Whose requests are wanted is asked anew for each of them.
    RequestsFilterStore.filter.employees_id = []
  }

  function updateInboxMode(chosen: InboxMode) {
    if (chosen === mode.value) return
    setMode(chosen)
    void load()
  }

  async function doRefresh() {
    const failure = await load(true)
    if (failure && !pages.hasFailed.value) showErrorToast()
  }

  async function reloadRequests() {
    RequestsFilterStore.filter.employees_id = []
    return load(true)
  }

  /** For whoever tells by himself that the list could not be renewed. */
  async function renewList(): Promise<void> {
    const failure = await reloadRequests()
    if (failure) throw failure as Error
  }
  onScopeDispose(eventBus.on('reload-requests', reloadRequests))
  onScopeDispose(eventBus.on('renewInbox', () => void load(true)))

  // Another company has other kinds, and may give the user another role.
  watch(
    () => state.company._id,
    () => {
      RequestsFilterStore.resetRequestsFilter()
      setMode(firstMode())
      void load()
    },
    { immediate: true },
  )

  return {
    ...pages,
    mode,
    segments,
    title: computed(() => (isOnlyManager.value ? 'inbox-title-team' : 'inbox-title-personal')),
    isEmployee: computed(() => Boolean(state.employee._id)),
    thereIsBulkValidateRequestPending: computed(() => Boolean(records.value?.some(callsForValidation))),
    updateInboxMode,
    applyFilter: () => load(),
    doRefresh,
    renewList,
  }
}
