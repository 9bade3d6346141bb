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

  /** Records made meanwhile may have pushed others on to the next page. */
  function join(known: readonly Item[], page: readonly Item[]): Item[] {
    const ids = new Set(known.map(({ _id }) => _id))
    return [...known, ...page.filter(({ _id }) => !ids.has(_id))]
  }

  /** A page without anything new would be followed by itself. */
  const isEnd = (page: Item[], added: number) => !added || receivedLength(page) < perPage

  /**
   * The first page. What is shown until then stays only where it answers the same question; then as many pages are read
   * anew as there were, so that the reader keeps his place.
   */
  async function loadFirst(next: Query, { staysMeanwhile = false } = {}): Promise<void> {
    const own = ++asked
    query = next
    hasFailed.value = false
    if (!staysMeanwhile) records.value = undefined
    // He may read on meanwhile.
    const shown = () => records.value?.length ?? 0
    try {
      let found: Item[] = []
      let isLast = false
      for (let place = 0; !isLast && (!place || place < shown()); place += perPage) {
        const page = await load(next, found)
        if (own !== asked) return
        const known = found.length
        found = join(found, page)
        isLast = isEnd(page, found.length - known)
      }
      records.value = found
      allLoaded.value = isLast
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
    // It belongs behind a list that has been renewed meanwhile.
    if (own !== asked || records.value !== known) return
    records.value = join(known, page)
    allLoaded.value = isEnd(page, records.value.length - known.length)
  }

  return { records, allLoaded, hasFailed, loadFirst, loadMore }
}
