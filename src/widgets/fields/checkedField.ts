import { computed, ref, type Ref } from 'vue'
import type { CheckedText } from '@/core/spanishIds'

/**
 * The text of a field whose record only gets what a rule lets through; what was typed stays in the field. Blanks
 * and the fixed characters of its mask are no part of the value.
 */
export function useCheckedField(
  record: Ref<string | number | null | undefined>,
  check: (value: string) => CheckedText,
  /** Otherwise the value that the record came with is not judged until the user changes it. */
  { isCheckedFromStart = true } = {},
) {
  const typed = ref<string>()

  const text = computed({
    get: () => typed.value ?? String(record.value ?? ''),
    set(entered) {
      typed.value = entered
      record.value = check(valueOf(entered)).value
    },
  })
  const isValid = computed(
    () => (typed.value === undefined && !isCheckedFromStart) || check(valueOf(text.value)).isValid,
  )

  return { text, isValid }
}

const valueOf = (text: string) => text.replace(/[-/\s]/g, '')
