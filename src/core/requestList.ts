import { shallowReactive } from 'vue'
import { appStore } from './appStore'
import { CrudService } from './CrudService'
import { rootScope, scopeEvents } from './rootScope'
import type { Request } from './types'

/** The inbox's list, which the session load looks into and every saved request renews. */
const requests = new CrudService<Request>('requests')

export const requestsPerPage = 100

export const loadRequests = (
  _mode?: unknown,
  options: { limit: number; skip?: number } = { limit: requestsPerPage },
) => requests.list({ list: true, include_canceled: true, filter_opts: JSON.stringify(options) })

export function setManager(isManager: boolean): void {
  rootScope.isManager = isManager
  appStore.actions.setIsManager(isManager)
}

/** Whoever has somebody else's request in his list approves them; whoever has none of his own starts there. */
export function learnFromRequests(list: Request[], own: string[]): void {
  const isSomebodyElses = ({ employees_id }: Request) =>
    ![employees_id ?? []].flat().some((id) => own.includes(id))
  if (list.some(isSomebodyElses)) setManager(true)
  if (!rootScope.inboxMode) {
    rootScope.inboxMode = own.length ? 'mine' : 'theirs'
    appStore.actions.setInboxMode(rootScope.inboxMode)
  }
}

/** How the first page is doing, for the screens that list requests. */
export const firstRequests = shallowReactive({ hasFailed: false })

/** The first page, in place of the list so far. */
export async function appLoadRequests(): Promise<Request[]> {
  firstRequests.hasFailed = false
  try {
    const list = await loadRequests()
    rootScope.requests = list
    // The pages after the first have gone with the former list.
    delete rootScope.allRequestsLoaded
    if (rootScope.whoAmI) learnFromRequests(list, rootScope.whoAmI.all_employees_id ?? [])
    return list
  } catch (failure) {
    firstRequests.hasFailed = true
    throw failure
  } finally {
    scopeEvents.emit('scroll.refreshComplete')
  }
}

/** The next page, after the list so far. Only an empty one tells that there are no more. */
export async function loadMoreRequests(): Promise<void> {
  const known = rootScope.requests
  if (!known || rootScope.allRequestsLoaded) return
  const page = await loadRequests(undefined, { limit: requestsPerPage, skip: known.length })
  // It belongs behind a list that has been replaced meanwhile; there it would leave a gap.
  if (rootScope.requests !== known) return
  const ids = new Set(known.map(({ _id }) => _id))
  // Requests filed meanwhile have pushed others on to this page.
  const added = page.filter(({ _id }) => !ids.has(_id))
  if (added.length) rootScope.requests = [...known, ...added]
  else rootScope.allRequestsLoaded = true
  if (rootScope.whoAmI) learnFromRequests(added, rootScope.whoAmI.all_employees_id ?? [])
}
