import { computed, ref } from 'vue'
import { textMatches } from '@/core/text'

/** Finds what has the typed text in one of its own, whatever its case and accents. The order stays. */
export function useTextSearch<Item extends object>(
  items: () => readonly Item[],
  textsOf: (item: Item) => readonly string[],
) {
  const searchText = ref('')
  const searched = computed(() => items().map(textsOf))
  const found = computed(() => {
    const text = searchText.value.toLowerCase()
    if (!text) return items()
    return items().filter((_, index) => searched.value[index].some((one) => textMatches(one, text)))
  })
  return { searchText, found }
}
