import { toRaw } from 'vue'
import { rootScope } from '@/core/rootScope'
import { t } from '@/l10n/translator'
import { calculate_policies } from '@/quadrant/policies'
import type { QuadrantCompany } from '@/quadrant/types'
import { openModal, type OpenModal } from '@/widgets/modals/modals'
import { SingleModal } from '@/widgets/modals/singleModal'
import { showErrorMessage } from '@/widgets/messages/toasts'
import type { OwnClockings } from '../OwnClockings'
import { ClockAttempt } from './ClockAttempt'

const loadDialog = () => import('@/templates/clocking/clocking-coords-modal.vue')

/** What the clock button does. */
export function ClockInOut(own: OwnClockings) {
  const notAllowed = SingleModal()
  let dialog: Promise<OpenModal> | undefined

  async function toggleClockIn(): Promise<void> {
    if (dialog) return
    const policies = calculate_policies(
      toRaw(rootScope.employee),
      toRaw(rootScope.company) as QuadrantCompany,
    )
    if (policies.clocking_device_policy?.mobile_disabled) {
      await notAllowed.open(() => import('@/templates/clocking/not-allowed-modal.vue'))
      return
    }
    const attempt = ClockAttempt(own, policies, () => close(modal))
    // A visit to the phone's settings must leave the dialog as it is.
    rootScope.no_reload = true
    const modal = openModal(loadDialog, { attempt })
    dialog = modal
    let isOpen = true
    attempt.prepare(modal).catch(() => {
      if (!isOpen) return
      showErrorMessage(t('toasts.clocking_load_fail'))
      void close(modal)
    })
    try {
      await (
        await modal
      ).closed
    } finally {
      isOpen = false
      rootScope.no_reload = false
      attempt.end()
      dialog = undefined
    }
  }

  const close = async (modal: Promise<OpenModal>) => (await modal).close()

  return {
    toggleClockIn,
    /** Spares the first tap the loading of the dialog's code. */
    prepareDialog: () => void loadDialog().catch(() => {}),
  }
}
