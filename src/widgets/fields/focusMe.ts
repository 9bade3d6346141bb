import { onIonViewDidEnter } from '@ionic/vue'
import type { Directive, Ref } from 'vue'

/**
 * Opening screens and dialogs move for that long, and a closing one gives the focus back at its end; a keyboard that
 * comes up earlier makes them jump.
 */
const delay = 250

function focusSoon(field: (HTMLElement & { setFocus?(): Promise<void> }) | undefined): void {
  setTimeout(() => (field?.setFocus ? void field.setFocus() : field?.focus()), delay)
}

/** `v-focus-me`: the field has the focus, and the phone its keyboard up, shortly after it shows. */
export const vFocusMe: Directive<HTMLElement> = {
  mounted: (field) => focusSoon(field),
}

/** The same for a screen, each time it is entered. To be called by the screen itself: only that hears of its entry. */
export function focusOnEntry(field: Readonly<Ref<{ $el: HTMLIonInputElement } | null>>): void {
  onIonViewDidEnter(() =>
    setTimeout(() => {
      // Whoever is typing into a dialog over the screen goes on there. One that closes has taken the focus from its field.
      if (!document.activeElement?.matches('ion-modal input')) void field.value?.$el.setFocus()
    }, delay),
  )
}
