import { actionSheetController, alertController, toastController } from '@ionic/core/components'
import { defineCustomElement as defineActionSheet } from '@ionic/core/components/ion-action-sheet.js'
import { defineCustomElement as defineAlert } from '@ionic/core/components/ion-alert.js'
import { defineCustomElement as defineToast } from '@ionic/core/components/ion-toast.js'

// In a file of its own, so that nobody waits for it before there is something to say or to ask.
defineActionSheet()
defineAlert()
defineToast()

export { actionSheetController, alertController, toastController }
