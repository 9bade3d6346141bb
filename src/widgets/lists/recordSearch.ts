import { onMounted, onScopeDispose, ref, shallowRef, toRaw, watch } from 'vue'
import { inSlices } from '@/core/slices'

/** What a search reads of each item, worked out once. */
function remembered<Item extends object, Text>(textOf: (item: Item) => Text): (item: Item) => Text {
  const texts = new WeakMap<object, Text>()
  return (item) => {
    const key = toRaw(item)
    let text = texts.get(key)
    if (text === undefined) texts.set(key, (text = textOf(key)))
    return text
  }
}

/**
 * Finds items by what is typed, which comes in lower case. There may be thousands: what is looked through is read once,
 * and neither that nor the search holds up the typing.
 */
export function useSearch<Item extends object, Text>(
  items: () => readonly Item[],
  readText: (item: Item) => Text,
  matches: (text: Text, typed: string) => boolean,
) {
  const search = ref('')
  const found = shallowRef(items())
  const textOf = remembered(readText)
  let newest = 0

  async function find(): Promise<void> {
    const own = ++newest
    const all = items()
    const typed = search.value.trim().toLowerCase()
    const hits: Item[] = []
    if (typed) {
      await inSlices(all, (item) => {
        if (own === newest && matches(textOf(item), typed)) hits.push(item)
      })
    }
    if (own === newest) found.value = typed ? hits : all
  }
  watch([search, items], find, { flush: 'sync' })

  // Not while the list slides in, and before the first letter.
  let warmUp: ReturnType<typeof setTimeout> | undefined
  onMounted(() => (warmUp = setTimeout(() => inSlices(items(), textOf), 400)))
  onScopeDispose(() => clearTimeout(warmUp))

  return { search, found }
}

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

/** Finds the records that have the typed text in any field; after a "!" those that have it in none. */
export const useRecordSearch = <Item extends object>(records: () => readonly Item[]) =>
  useSearch(records, textsOf, (text, typed) =>
    typed.startsWith('!') ? !text.includes(typed.slice(1)) : text.includes(typed),
  )
