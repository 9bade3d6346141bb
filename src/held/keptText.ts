import { onScopeDispose, ref, type Ref } from 'vue'
import { keepWritten, takeWritten } from './unsent'

/** A text that is being written; the purpose says what it is for. It is there again when its field opens the next time. */
export function keptText(purpose: string): Ref<string> {
  const text = ref((takeWritten(purpose) as string | undefined) ?? '')
  const forget = keepWritten(purpose, () => text.value)
  onScopeDispose(() => forget('keep'))
  return text
}
