import type { AxiosInstance } from 'axios'
import { onScopeDispose } from 'vue'
import { eventBus } from '@/core/eventBus'
import { brightScreen } from './brightScreen'
import { KioskCode } from './KioskCode'

/** The code on a screen that lives on while another one covers it. */
export function codeOnScreen(client: AxiosInstance) {
  const code = KioskCode(client)
  let darken: (() => void) | undefined

  function show(): void {
    darken ??= brightScreen()
    code.start()
  }
  function hide(): void {
    darken?.()
    darken = undefined
    code.stop()
  }

  const stops = [eventBus.on('qr-view-loaded', show), eventBus.on('qr-view-unloaded', hide)]
  onScopeDispose(() => {
    stops.forEach((off) => off())
    hide()
  })
  show()
  return code
}
