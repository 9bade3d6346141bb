import { loadingController } from '@ionic/core/components'
import { defineCustomElement } from '@ionic/core/components/ion-loading.js'

/** In a file of its own, so that it is only loaded when something is waited for. */
export async function showIndicator(showBackdrop: boolean, message?: string): Promise<HTMLIonLoadingElement> {
  defineCustomElement()
  const indicator = await loadingController.create({ showBackdrop, message })
  await indicator.present()
  return indicator
}
