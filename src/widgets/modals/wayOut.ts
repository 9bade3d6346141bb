import { useBackButton } from '@ionic/vue'
import { onBeforeUnmount, onScopeDispose, type ShallowRef } from 'vue'

/**
 * The phone's back button does in a modal what its own way back does: the last button marked with `data-back`. While
 * that one is disabled, something is on its way, and nobody gets out.
 */
export function mayDismiss(modal: HTMLElement, role: string | undefined): boolean {
  if (role !== 'backdrop') return true
  const wayBack = [...modal.querySelectorAll<HTMLButtonElement>('[data-back]')].at(-1)
  if (!wayBack) return true
  if (!wayBack.disabled) wayBack.click()
  return false
}

/**
 * For what lies over a screen or a modal without being one itself: the phone's back button reaches it first, until it is
 * gone. The handler gets the way on to the next one.
 */
export const onPhoneBack = (handler: (next: () => void) => void): void =>
  onScopeDispose(useBackButton(101, handler).unregister)

/**
 * Ionic takes a modal away with its screen only if it had slid in by then. One that was still on its way would cover the
 * app for good, since nobody is left to close it.
 */
export function leaveWithHost(modal: Readonly<ShallowRef<{ $el: HTMLIonModalElement } | null>>): void {
  onBeforeUnmount(() => {
    const element = modal.value?.$el
    const leave = () => void element?.dismiss()
    element?.addEventListener('ionModalDidPresent', leave)
    leave()
  })
}
