import { onScopeDispose, ref, type Ref } from 'vue'
import { keepWritten, takeWritten } from './unsent'

/** A text that is being written and outlives the end of the session; the purpose says what it is for. */
export function keptText(purpose: string): Ref<string> {
  const text = ref((takeWritten(purpose) as string | undefined) ?? '')
  onScopeDispose(keepWritten(purpose, () => text.value))
  return text
}
