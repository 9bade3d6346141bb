import { snapshotOf } from '@/core/dates'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { leaveField } from '@/widgets/fields/leaveField'
import type { HeldRequest } from './holdRequest'

/**
 * Whether the screen may be left: what is typed is stored first, also in the field that has the focus. What cannot be
 * stored keeps the user once, who has been told; leaving again gives it up.
 */
export function leavingOf(
  { request, settled, isSaving }: Pick<HeldRequest, 'request' | 'settled' | 'isSaving'>,
  store: () => Promise<boolean>,
): () => Promise<boolean> {
  const typed = () => JSON.stringify(snapshotOf(request.value))
  let givenUp: string | undefined

  const isChanged = () => typed() !== JSON.stringify(request.value?._original)

  async function mayLeave(): Promise<boolean> {
    await settled()
    if (!request.value?._id || typed() === givenUp || !isChanged() || (await store())) return true
    givenUp = typed()
    return false
  }

  return async () => {
    await leaveField()
    // Else the screen would seem not to have heard the tap.
    const takesTime = Boolean(request.value?._id) && (isSaving.value || isChanged())
    if (takesTime) showLoading()
    try {
      return await mayLeave()
    } finally {
      if (takesTime) hideLoading()
    }
  }
}
