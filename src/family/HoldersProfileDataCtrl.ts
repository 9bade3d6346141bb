/*
 * Turns the relatives that `shownHolders` lets through into rows, and opens the form in a modal
 * for the one tapped, or without an id for a new one.
 */
import { pencil } from 'ionicons/icons'
import { computed } from 'vue'
import { isNewViewsUser } from '@/core/companies'
import { getFullNameFromEmployee } from '@/core/people'
import { rootScope } from '@/core/rootScope'
import type { ListDataItem } from '@/widgets/lists/rows'
import { SingleModal } from '@/widgets/modals/singleModal'
import { shownHolders } from './holders'

/** The employee's relatives, as far as his company has to know them. */
export function HoldersProfileDataCtrl() {
  // Chosen once, when the controller is set up; every form opened from it gets the same host.
  const host = isNewViewsUser() ? 'newer' : 'classic'
  const modal = SingleModal()
  const editHolder = (id?: string) => void modal.open(() => import('./HolderModal.vue'), { host, id })

  const rows = computed(() =>
    shownHolders(rootScope.employee?.holders).map((holder): ListDataItem => ({
      id: holder._id,
      data: getFullNameFromEmployee(holder),
      rightIcon: pencil,
      action: () => editHolder(holder._id),
    })),
  )

  return { rows, editHolder }
}
