import { ref, shallowRef } from 'vue'
import { receivedLength } from './resourceProtocol'
import type { BackendRecord } from './types'

/**
 * The records that a query finds, page by page; `load` gives the page that follows those known. The latest question
 * counts, whichever answer comes last.
 */
export function recordPages<Item extends BackendRecord, Query>(
  load: (query: Query, known: readonly Item[]) => Promise<Item[]>,
  perPage: number,
) {
  const records = shallowRef<Item[]>()
  const allLoaded = ref(false)
  const hasFailed = ref(false)
  let query: Query | undefined
  let asked = 0

  /** The first page. What is shown until then stays only where it answers the same question. */
  async function loadFirst(next: Query, { staysMeanwhile = false } = {}): Promise<void> {
    const own = ++asked
    query = next
    hasFailed.value = false
    if (!staysMeanwhile) records.value = undefined
    try {
      const page = await load(next, [])
      if (own !== asked) return
      records.value = page
      allLoaded.value = !page.length || receivedLength(page) < perPage
    } catch (failure) {
      if (own !== asked) return
      hasFailed.value = !records.value
      throw failure
    }
  }

  async function loadMore(): Promise<void> {
    const known = records.value
    if (!known || !query || allLoaded.value) return
    const own = asked
    const page = await load(query, known)
    if (own !== asked) return
    const ids = new Set(known.map(({ _id }) => _id))
    // Records made meanwhile may have pushed others on to this page.
    const added = page.filter(({ _id }) => !ids.has(_id))
    records.value = [...known, ...added]
    // A page without anything new would be followed by itself.
    allLoaded.value = !added.length || receivedLength(page) < perPage
  }

  return { records, allLoaded, hasFailed, loadFirst, loadMore }
}
