import { computed, onScopeDispose, shallowRef } from 'vue'
import { isModuleAllowedEmployee } from '@/core/accessRules'
import { defaultFilterOf } from '@/requests/inbox/defaultFilter'
import { eventBus } from '@/core/eventBus'
import { backUpSettings, persistentStorage } from '@/core/persistentStorage'
import { rootScope } from '@/core/rootScope'
import type { InboxFilter, Request } from '@/core/types'
import { SingleModal } from '@/widgets/modals/singleModal'
import { isFilterActive, passesFilter, pickedKinds, toggleKind } from './filterRules'

/** A burst of changes is backed up once. */
const backupDelay = 2000

/** The filter as it was left; kinds that have come into being since then show. */
function storedFilter(): InboxFilter {
  const byDefault = defaultFilterOf(rootScope.company)
  const stored = persistentStorage.get('filter') as Partial<InboxFilter> | null
  if (!stored?.type) return byDefault
  return {
    status: stored.status ?? byDefault.status,
    type: { ...byDefault.type, ...stored.type },
    people: stored.people ?? byDefault.people,
  }
}

/** What the inbox lists, remembered from one start of the app to the next. */
export function InboxFilterCtrl() {
  // Replaced whole: thousands of requests are held against it at once.
  const filter = shallowRef(storedFilter())
  const modal = SingleModal()
  let timer: ReturnType<typeof setTimeout> | undefined

  function backUpNow() {
    clearTimeout(timer)
    timer = undefined
    void backUpSettings()
  }

  function change(changed: InboxFilter) {
    filter.value = changed
    try {
      persistentStorage.set('filter', changed)
    } catch {
      console.warn('The filter could not be stored')
    }
    clearTimeout(timer)
    timer = setTimeout(backUpNow, backupDelay)
  }

  // Another company has other kinds, and whoever changes it has stored its filter.
  const stop = eventBus.on('updateFilters', () => (filter.value = storedFilter()))
  onScopeDispose(() => {
    stop()
    if (timer) backUpNow()
    void modal.close()
  })

  const present = computed(() => new Set((rootScope.requests ?? []).map(({ type }) => type)))
  /** What the employee may use, and what the list holds besides. */
  const kinds = computed(() =>
    [...new Set([...Object.keys(filter.value.type), ...present.value])].filter(
      (kind) =>
        present.value.has(kind) || isModuleAllowedEmployee(kind, rootScope.employee, rootScope.company),
    ),
  )
  const picked = computed(() => pickedKinds(filter.value.type, kinds.value))

  const inboxFilter = {
    filter,
    kinds,
    picked,
    filterActive: computed(() => isFilterActive(filter.value, defaultFilterOf(rootScope.company))),
    takeFilterIntoAaccount(requests: readonly Request[]): Request[] {
      const [chosen, mode] = [filter.value, rootScope.inboxMode]
      return requests.filter((request) => passesFilter(request, chosen, mode))
    },
    changeFilter: (part: Partial<InboxFilter>) => change({ ...filter.value, ...part }),
    toggleFilter(kind: string): void {
      change({ ...filter.value, type: toggleKind(filter.value.type, kinds.value, kind) })
    },
    resetInboxFiltersModal(): void {
      change(defaultFilterOf(rootScope.company))
      backUpNow()
      void modal.close()
    },
    showInboxFiltersModal: () => modal.open(() => import('./ClassicFiltersModal.vue'), { inboxFilter }),
  }
  return inboxFilter
}
export type InboxFilterControl = ReturnType<typeof InboxFilterCtrl>
