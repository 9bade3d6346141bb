import { onMounted, readonly, ref, watch, type Ref } from 'vue'

/**
 * Whether the user has left the form's record as it was. What masks and formatters do to it while the form is being
 * set up does not count as a change; typing something and taking it back does.
 */
export function usePristineForm(record: () => unknown): Readonly<Ref<boolean>> {
  const isPristine = ref(true)
  let isSetUp = false

  onMounted(() => setTimeout(() => (isSetUp = true)))
  watch(record, () => (isPristine.value &&= !isSetUp), { deep: true, flush: 'sync' })

  return readonly(isPristine)
}
