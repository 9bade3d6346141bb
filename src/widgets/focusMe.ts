import { onIonViewDidEnter } from '@ionic/vue'
import type { Directive, Ref } from 'vue'

/** Opening screens and dialogs move for that long; a keyboard that comes up earlier makes them jump. */
const delay = 250

/** `v-focus-me`: the field has the focus, and the phone its keyboard up, shortly after it shows. */
export const vFocusMe: Directive<HTMLElement & { setFocus?(): Promise<void> }> = {
  mounted(field) {
    setTimeout(() => (field.setFocus ? void field.setFocus() : field.focus()), delay)
  },
}

/** The same for a screen, each time it is entered. To be called by the screen itself: only that hears of its entry. */
export function focusOnEntry(field: Readonly<Ref<{ $el: HTMLIonInputElement } | null>>): void {
  onIonViewDidEnter(() => void field.value?.$el.setFocus())
}
