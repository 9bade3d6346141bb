import { loadingController } from '@ionic/core/components'
import { defineCustomElement } from '@ionic/core/components/ion-loading.js'

/** In a file of its own, so that it is only loaded when something is waited for. */
export async function showIndicator(showBackdrop: boolean, message?: string) {
  defineCustomElement()
  const indicator = await loadingController.create({ showBackdrop, message })
  void indicator.present()
  return {
    async dismiss(): Promise<void> {
      // It comes in before it goes, and would take the focus from a field of the screen that has opened meanwhile.
      indicator.keyboardClose = false
      await indicator.dismiss()
    },
  }
}
