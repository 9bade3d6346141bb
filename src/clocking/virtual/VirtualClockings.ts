import { computed, onScopeDispose, ref, watch } from 'vue'
import { eventBus } from '@/core/eventBus'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { rootScope } from '@/core/rootScope'
import { t } from '@/l10n/translator'
import { oneStepAtATime } from '@/requests/confirmations'
import { SingleModal } from '@/widgets/modals/singleModal'
import { showErrorToast, showSuccessMessage } from '@/widgets/messages/toasts'
import { isListed, mayHaveArrived } from '../arrival'
import { confirmedClocking } from './confirmedClocking'
import { loadProposals, type VirtualClocking } from './proposals'
import { VirtualRequestsService } from './VirtualRequestsService'

type Proposed = { startDate?: Date | string }

const instantOf = ({ startDate }: Proposed) => startDate && new Date(startDate).getTime()

/** The clockings that are proposed to the user, until he confirms them. */
export function VirtualClockings(reload: () => Promise<boolean>) {
  const virtualPresences = ref<VirtualClocking[]>([])
  const modal = SingleModal()
  const { guarded, confirmDialogWithMessages } = oneStepAtATime()
  /** After a failure that says nothing about it. */
  let mayBeStored = false
  let newest = 0

  async function renew(): Promise<void> {
    const own = ++newest
    const proposals = await loadProposals()
    if (own === newest) virtualPresences.value = proposals
  }

  /** Whoever leaves a company leaves its proposals behind. */
  watch(
    () => rootScope.employee?._id,
    () => (virtualPresences.value = []),
  )
  watch(
    () => [rootScope.employee, rootScope.company],
    () => void renew().catch(() => console.log('The proposed clockings could not be worked out')),
    { immediate: true },
  )
  onScopeDispose(() => void modal.close())

  /** Those that have not become clockings. That one is no longer proposed proves nothing: leave, too, ends a proposal. */
  async function notStored(chosen: readonly VirtualClocking[]): Promise<VirtualClocking[]> {
    const person = rootScope.employee?._id
    const isRead = await reload()
    await renew()
    const instants = new Set(chosen.map(instantOf))
    const isChosen = (proposal: VirtualClocking) => instants.has(instantOf(proposal))
    // The window may still show them, and the user need not tick them again.
    for (const proposal of virtualPresences.value.filter(isChosen)) proposal.selected = true
    if (!isRead || !person || rootScope.employee?._id !== person) {
      throw new Error('Nobody knows whether the clockings have been stored')
    }
    return chosen.filter((proposal) => !isListed(confirmedClocking(proposal)))
  }

  async function store(chosen: readonly VirtualClocking[]): Promise<void> {
    const left = mayBeStored ? await notStored(chosen) : chosen
    try {
      if (left.length) {
        await VirtualRequestsService.createVirtualClockings(left.map(confirmedClocking), { action: 'save' })
      }
      mayBeStored = false
    } catch (failure) {
      mayBeStored = mayHaveArrived(failure)
      if (!mayBeStored || (await notStored(left)).length) throw failure
    }
  }

  async function comfirmVirtualClockingsInBulk(list: readonly VirtualClocking[]): Promise<void> {
    const chosen = list.filter(({ selected }) => selected === true)
    if (!chosen.length) return
    showLoading()
    try {
      await store(chosen)
    } catch {
      showErrorToast()
      return
    } finally {
      hideLoading()
    }
    await modal.close()
    showSuccessMessage(t('toasts.clockings_create_sucess'))
    eventBus.emit('app.reloadData')
    await reload()
  }

  function askFirst(confirm: () => Promise<void>): Promise<void> {
    const text = (name: string) => t(`clocking_detail.virtual_clockings.${name}`)
    const texts = {
      title: text('title'),
      body: text('body'),
      ok_button: text('yes'),
      cancel_button: text('cancel'),
    }
    return guarded(() => confirmDialogWithMessages(texts, confirm))
  }

  return {
    virtualPresences,
    hasPendingVirtualClockings: computed(() => virtualPresences.value.length > 0),
    showPendingVirtualClockings: () =>
      modal.open(() => import('@/templates/clocking/pending-virtual-clockings-modal.vue'), {
        virtualPresences,
        onValidate: (list: VirtualClocking[]) => askFirst(() => comfirmVirtualClockingsInBulk(list)),
      }),
    /** One of the week's list, together with those that are ticked already. */
    confirmIndividualVirtualNoModal: (entry: Proposed) =>
      askFirst(async () => {
        const same = virtualPresences.value.find((proposal) => instantOf(proposal) === instantOf(entry))
        if (!same) return
        same.selected = true
        await comfirmVirtualClockingsInBulk(virtualPresences.value)
      }),
  }
}
