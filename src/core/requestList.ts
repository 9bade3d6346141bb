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

/** The first page, in place of the list so far. */
export async function appLoadRequests(): Promise<Request[]> {
  try {
    const list = await loadRequests()
    rootScope.requests = list
    if (rootScope.whoAmI) learnFromRequests(list, rootScope.whoAmI.all_employees_id ?? [])
    return list
  } finally {
    scopeEvents.emit('scroll.refreshComplete')
  }
}
