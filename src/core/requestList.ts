import { shallowReactive } from 'vue'
import { CrudService } from './CrudService'
import { persistentStorage } from './persistentStorage'
import { receivedLength } from './resourceProtocol'
import { rootScope } from './rootScope'
import type { Request } from './types'

/** The inbox's list, which the session load looks into and every saved request renews. */
const requests = new CrudService<Request>('requests')

export const requestsPerPage = 100

export const loadRequests = (
  _mode?: unknown,
  options: { limit: number; skip?: number } = { limit: requestsPerPage },
) => requests.list({ list: true, include_canceled: true, filter_opts: JSON.stringify(options) })

/** How some of the listed requests stand now, in the form in which the list has them. */
export const readListed = (ids: readonly string[]) =>
  requests.list(
    {
      list: true,
      include_canceled: true,
      custom_filter: true,
      filter: JSON.stringify({ _id: { $in: ids } }),
      filter_opts: JSON.stringify({ limit: ids.length }),
    },
    'mobile',
    true,
  )

/** Whoever has somebody else's request in his list approves them; whoever has none of his own starts there. */
export function learnFromRequests(list: Request[], own: string[]): void {
  const isSomebodyElses = ({ employees_id }: Request) =>
    ![employees_id ?? []].flat().some((id) => own.includes(id))
  if (list.some(isSomebodyElses)) rootScope.isManager = true
  if (!rootScope.inboxMode) {
    rootScope.inboxMode = own.length ? 'mine' : 'theirs'
  }
}

/** How the first page is doing, for the screens that list requests. */
export const firstRequests = shallowReactive({ hasFailed: false })

/** The loads of the first page, counted: an answer must not replace that of a later question. */
let asked = 0
let shown = 0

/**
 * The list after its beginning has been read anew: whoever has scrolled past the first page keeps his place. A request may
 * have moved from one page to another, so the known ones follow by themselves, not by their place.
 */
function withLaterPages(beginning: Request[], stored?: Request): Request[] {
  if (receivedLength(beginning) < requestsPerPage) return beginning
  const ids = new Set(beginning.map(({ _id }) => _id))
  const later = (rootScope.requests ?? []).filter(({ _id }) => !ids.has(_id))
  return [...beginning, ...later.map((request) => (stored && request._id === stored._id ? stored : request))]
}

/** A list that was filtered may reach back to the first request; older ones than these are seldom decided on. */
const renewedAtMost = 5 * requestsPerPage

/** As many as there are by now, a page at a time: all at once they would hold up the screen. */
async function readKnown(): Promise<Request[]> {
  const pages = [loadRequests()]
  const known = Math.min(rootScope.requests?.length ?? 0, renewedAtMost)
  for (let skip = requestsPerPage; skip < known; skip += requestsPerPage)
    pages.push(loadRequests(undefined, { limit: requestsPerPage, skip }))
  // One that is being filed may push another on to the next page.
  return [...new Map((await Promise.all(pages)).flat().map((request) => [request._id, request])).values()]
}

/** The first page in place of the list so far or, after a save and for whoever has read on, of its beginning. */
export async function appLoadRequests(stored?: Request, readAnew?: typeof readKnown): Promise<Request[]> {
  const own = ++asked
  const company = persistentStorage.get('companyID')
  firstRequests.hasFailed = false
  try {
    const page = await (readAnew ?? loadRequests)()
    if (own < shown || persistentStorage.get('companyID') !== company) return page
    shown = own
    const list = stored || readAnew ? withLaterPages(page, stored) : page
    rootScope.requests = list
    if (list === page) delete rootScope.allRequestsLoaded
    if (rootScope.whoAmI) learnFromRequests(page, rootScope.whoAmI.all_employees_id ?? [])
    return list
  } catch (failure) {
    if (own === asked) firstRequests.hasFailed = true
    throw failure
  }
}

/** For whoever comes back to the list, and keeps his place in it: others may have filed requests, and decided on any. */
export const renewRequests = () => appLoadRequests(undefined, readKnown)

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
