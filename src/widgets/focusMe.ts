import type { Directive } from 'vue'

/** Opening screens and dialogs move for that long; a keyboard that comes up earlier makes them jump. */
const delay = 250

/** `v-focus-me`: the field has the focus, and the phone its keyboard up, shortly after it shows. */
export const vFocusMe: Directive<HTMLElement & { setFocus?(): Promise<void> }> = {
  mounted(field) {
    setTimeout(() => (field.setFocus ? void field.setFocus() : field.focus()), delay)
  },
}
