import { atMost } from '@/core/atMost'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { hasScreen, go, screenState } from '@/core/navigation'
import { rootScope } from '@/core/rootScope'
import { leaveField } from '@/widgets/fields/leaveField'
import { isModalOpen } from '@/widgets/modals/modals'
import { SingleModal } from '@/widgets/modals/singleModal'
import type { RequestConflict } from './conflicts'
import { keepAllWritten } from '@/held/unsent'
import { screenOfRequest } from './requestScreen'

interface Answers {
  /** Stores the request all the same. */
  forceRequest(): unknown
  /** Completes when the request's other saves have been answered: refused as well, they must not follow the user. */
  settled?(): Promise<unknown>
  /** Before another request opens: puts away what lies over the screens. */
  leave?(): unknown
}

/** It takes the focus out of a field, whose own save is then refused for the same reasons. */
const single = SingleModal()
export const closeConflicts = (): Promise<void> => single.close()

/** Shows what stands in the way of a save. The form stays as it is behind it. */
export async function showConflicts(
  conflicts: RequestConflict[],
  { forceRequest, settled, leave }: Answers,
): Promise<void> {
  // Its buttons can be tapped while it is still sliding in, and twice before it is gone.
  let isAnswered = false
  const isFirstAnswer = () => !isAnswered && (isAnswered = true)
  const goBack = async () => (await modal).close()

  /** Refused as well once the window has gone, they would bring it back. */
  async function othersAnswered() {
    if (!settled) return
    showLoading()
    await atMost(settled())
    hideLoading()
  }

  async function navToReq(conflict: RequestConflict, eventIndex: number) {
    const { request_id, request_type } = conflict.events[eventIndex]
    const { state, params } = screenOfRequest({ _id: request_id, type: request_type }, rootScope.company)
    // Without a screen to go to, leaving would only throw away what was typed.
    if (!hasScreen(state) || !isFirstAnswer()) return
    await othersAnswered()
    await goBack()
    // What the user was writing is there again when he comes back to it.
    keepAllWritten()
    await leave?.()
    await go(screenState('inbox'))
    await go(state, params)
  }

  // Given back when this closes, the focus would be lost by the change of screen, which saves and is refused again.
  if (!isModalOpen()) await leaveField()
  const modal = single.open(() => import('./ConflictsModal.vue'), {
    conflicts,
    onGoBack: goBack,
    onNavToReq: navToReq,
    async onForceRequest() {
      if (!isFirstAnswer()) return
      await othersAnswered()
      await goBack()
      await forceRequest()
    },
  })
  await modal
}
