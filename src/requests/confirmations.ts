import { ref } from 'vue'
import { t } from '@/l10n/translator'
import { showConfirm } from '@/platform/dialogs'

export interface DialogTexts {
  title: string
  body: string
  ok_button: string
  cancel_button: string
}

/** The texts of one question; each kind of request words its own. */
export const dialogTexts = (family: string): DialogTexts => ({
  title: t(`${family}.title`),
  body: t(`${family}.body`),
  ok_button: t(`${family}.ok_button`),
  cancel_button: t(`${family}.cancel_button`),
})

/** One question and one step of a request at a time: a double tap asks and sends once. */
export function oneStepAtATime() {
  const isBusy = ref(false)

  /** Runs the work once the user has agreed; true when he has. */
  async function confirmDialogWithMessages(texts: DialogTexts, onConfirm: () => unknown): Promise<boolean> {
    const answer = await showConfirm({
      title: texts.title,
      message: texts.body,
      buttons: [texts.ok_button, texts.cancel_button],
    })
    if (answer !== 1) return false
    await onConfirm()
    return true
  }

  /** Does nothing while another step is under way. */
  async function guarded(work: () => Promise<unknown>): Promise<void> {
    if (isBusy.value) return
    isBusy.value = true
    try {
      await work()
    } finally {
      isBusy.value = false
    }
  }

  return { isBusy, confirmDialogWithMessages, guarded }
}
