import { onMounted, onScopeDispose, ref, shallowRef, toRaw, watch } from 'vue'
import { inSlices } from '@/core/slices'

function collectTexts(value: unknown, texts: string[]): string[] {
  if (typeof value !== 'object' || value === null || value instanceof Date) {
    if (value !== undefined && value !== null) texts.push(String(value))
    return texts
  }
  for (const name in value) {
    if (name !== '_original' && !name.startsWith('$')) {
      collectTexts((value as Record<string, unknown>)[name], texts)
    }
  }
  return texts
}

/** All texts, numbers, dates and truth values of a record, however deep, each on a line of its own. */
export const textsOf = (record: object): string => collectTexts(record, []).join('\n').toLowerCase()

/**
 * Finds the records that have the typed text in any field, in whatever case; after a "!" those that have it in none.
 * There may be thousands: their texts are read once, and neither that nor the search holds up the typing.
 */
export function useRecordSearch<Item extends object>(records: () => readonly Item[]) {
  const search = ref('')
  const found = shallowRef(records())
  const texts = new WeakMap<object, string>()
  let newest = 0

  function textOf(item: Item): string {
    const record = toRaw(item)
    let text = texts.get(record)
    if (text === undefined) texts.set(record, (text = textsOf(record)))
    return text
  }

  async function find(): Promise<void> {
    const own = ++newest
    const all = records()
    const typed = search.value.trim().toLowerCase()
    const isWanted = !typed.startsWith('!')
    const text = isWanted ? typed : typed.slice(1)
    const hits: Item[] = []
    if (typed) {
      await inSlices(all, (item) => {
        if (own === newest && textOf(item).includes(text) === isWanted) hits.push(item)
      })
    }
    if (own === newest) found.value = typed ? hits : all
  }
  watch([search, records], find, { flush: 'sync' })

  // Not while the list slides in, and before the first letter.
  let warmUp: ReturnType<typeof setTimeout> | undefined
  onMounted(() => (warmUp = setTimeout(() => inSlices(records(), textOf), 400)))
  onScopeDispose(() => clearTimeout(warmUp))

  return { search, found }
}
