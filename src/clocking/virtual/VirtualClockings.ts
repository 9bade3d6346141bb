import { computed, onScopeDispose, ref, watch } from 'vue'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { rootScope, scopeEvents } from '@/core/rootScope'
import { t } from '@/l10n/translator'
import { oneStepAtATime } from '@/requests/classic/confirmations'
import { SingleModal } from '@/widgets/singleModal'
import { showErrorToast, showSuccessMessage } from '@/widgets/toasts'
import { answerOf } from '../lostAnswers'
import { confirmedClocking } from './confirmedClocking'
import { loadProposals, type VirtualClocking } from './proposals'
import { VirtualRequestsService } from './VirtualRequestsService'

type Proposed = { startDate?: Date | string }

const instantOf = ({ startDate }: Proposed) => startDate && new Date(startDate).getTime()

/** The clockings that are proposed to the user, until he confirms them. */
export function VirtualClockings(reload: () => Promise<unknown>) {
  const virtualPresences = ref<VirtualClocking[]>([])
  const modal = SingleModal()
  const { guarded, confirmDialogWithMessages } = oneStepAtATime()
  /** No answer came: they may have been stored all the same. */
  let mayBeStored = false
  let newest = 0

  async function renew(): Promise<void> {
    const own = ++newest
    try {
      const proposals = await loadProposals()
      if (own === newest) virtualPresences.value = proposals
    } catch {
      console.log('The proposed clockings could not be worked out')
    }
  }

  /** Whoever leaves a company leaves its proposals behind. */
  watch(
    () => [rootScope.employee, rootScope.company],
    () => void renew(),
    { immediate: true },
  )
  onScopeDispose(() => void modal.close())

  async function store(chosen: readonly VirtualClocking[]): Promise<void> {
    let left = chosen
    if (mayBeStored) {
      await reload()
      await renew()
      const open = new Set(virtualPresences.value.map(instantOf))
      left = chosen.filter((proposal) => open.has(instantOf(proposal)))
    }
    if (left.length) {
      await VirtualRequestsService.createVirtualClockings(left.map(confirmedClocking), { action: 'save' })
    }
    mayBeStored = false
  }

  async function comfirmVirtualClockingsInBulk(list: readonly VirtualClocking[]): Promise<void> {
    const chosen = list.filter(({ selected }) => selected === true)
    if (!chosen.length) return
    showLoading()
    try {
      await store(chosen)
    } catch (failure) {
      mayBeStored = !answerOf(failure)
      showErrorToast()
      return
    } finally {
      hideLoading()
    }
    await modal.close()
    showSuccessMessage(t('toasts.clockings_create_sucess'))
    scopeEvents.emit('$app.reloadData')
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
