import { computed, onMounted, ref, toRaw } from 'vue'

function collectTexts(value: unknown, texts: string[]): string[] {
  if (typeof value !== 'object' || value === null) {
    if (value !== undefined && value !== null) texts.push(String(value))
    return texts
  }
  for (const name in value) {
    if (name !== '_original') collectTexts((value as Record<string, unknown>)[name], texts)
  }
  return texts
}

/** All texts, numbers and truth values of a record, however deep, each on a line of its own. */
export const textsOf = (record: object): string => collectTexts(record, []).join('\n').toLowerCase()

/** Finds the records that have the typed text in any field, in whatever case. */
export function useRecordSearch<Item extends object>(records: () => readonly Item[]) {
  const search = ref('')
  // Read once for all the letters that will be typed, and from the raw records: there may be thousands.
  const texts = computed(() => records().map((record) => textsOf(toRaw(record))))
  // Not while the chooser slides in, and before the first letter.
  onMounted(() => setTimeout(() => texts.value, 400))
  const found = computed(() => {
    const text = search.value.trim().toLowerCase()
    return text ? records().filter((_, index) => texts.value[index].includes(text)) : records()
  })
  return { search, found }
}
