import { onScopeDispose, readonly, ref } from 'vue'
import { hideTabBar, showTabBar } from '@/core/tabBar'

/** How long a modal takes to slide in or out. */
export const slideDuration = 300

interface Closing {
  close(): void
  /** For a modal over another modal. */
  closeNotShowTabs(): void
}

export interface ModalSlots {
  /** In place of the bar with the title and the button that closes. */
  header?(props: { events: Closing }): unknown
  /** In place of the default slot. */
  content?(): unknown
  default?(props: { events: Closing }): unknown
  /** Stays below what scrolls. */
  footer?(): unknown
}

/** The opening and closing of a modal view; the view's host removes it when it hears `close-modal`. */
export function useModal(emit: (event: 'close-modal') => void) {
  const opened = ref(false)
  const close = ref(false)

  const opening = setTimeout(() => {
    opened.value = true
    hideTabBar()
  }, slideDuration)

  function closeModal(keepTabsHidden = false): void {
    if (close.value) return
    close.value = true
    // A modal closed while it still opens must not hide the bar afterwards.
    clearTimeout(opening)
    if (!keepTabsHidden) showTabBar()
    setTimeout(() => emit('close-modal'), slideDuration)
  }

  onScopeDispose(() => {
    clearTimeout(opening)
    // Removed together with its screen, without having been closed.
    if (opened.value && !close.value) showTabBar()
  })

  return { opened: readonly(opened), close: readonly(close), closeModal }
}
