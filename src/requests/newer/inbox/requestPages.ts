import { ref, shallowRef } from 'vue'
import { ComponentCrudService } from '@/core/ComponentCrudService'
import { requestsPerPage } from '@/core/requestList'
import type { Request } from '@/core/types'
import type { ListQuery } from './listQuery'

const requests = new ComponentCrudService<Request>('requests')

const loadPage = (query: ListQuery, skip: number): Promise<Request[]> =>
  requests.list(
    null,
    {
      include_canceled: true,
      custom_filter: true,
      filter: JSON.stringify(query),
      filter_opts: JSON.stringify({ limit: requestsPerPage, ...(skip && { skip }) }),
      list: true,
      newMobileQuery: true,
    },
    true,
  )

/** The requests that a query finds, page by page. The latest question counts, whichever answer comes last. */
export function requestPages(load = loadPage) {
  const records = shallowRef<Request[]>()
  const allRequestsLoaded = ref(false)
  const hasFailed = ref(false)
  let query: ListQuery | undefined
  let asked = 0

  /** The first page. What is shown until then stays only where it answers the same question. */
  async function loadFirst(next: ListQuery, { staysMeanwhile = false } = {}): Promise<void> {
    const own = ++asked
    query = next
    hasFailed.value = false
    if (!staysMeanwhile) records.value = undefined
    try {
      const page = await load(next, 0)
      if (own !== asked) return
      records.value = page
      allRequestsLoaded.value = page.length < requestsPerPage
    } catch (failure) {
      if (own !== asked) return
      hasFailed.value = !records.value
      throw failure
    }
  }

  async function loadMore(): Promise<void> {
    const known = records.value
    if (!known || !query || allRequestsLoaded.value) return
    const own = asked
    const page = await load(query, known.length)
    if (own !== asked) return
    const ids = new Set(known.map(({ _id }) => _id))
    // Requests filed meanwhile have pushed others on to this page.
    records.value = [...known, ...page.filter(({ _id }) => !ids.has(_id))]
    allRequestsLoaded.value = page.length < requestsPerPage
  }

  return { records, allRequestsLoaded, hasFailed, loadFirst, loadMore }
}
