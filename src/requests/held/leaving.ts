import { snapshotOf } from '@/core/dates'
import { leaveField } from '@/widgets/fields/leaveField'
import type { HeldRequest } from './holdRequest'

/**
 * Whether the screen may be left: what is typed is stored first, also in the field that has the focus. What cannot be
 * stored keeps the user once, who has been told; leaving again gives it up.
 */
export function leavingOf(
  { request, settled }: Pick<HeldRequest, 'request' | 'settled'>,
  store: () => Promise<boolean>,
): () => Promise<boolean> {
  const typed = () => JSON.stringify(snapshotOf(request.value))
  let givenUp: string | undefined

  return async () => {
    await leaveField()
    await settled()
    const unsaved = typed()
    if (!request.value?._id || unsaved === givenUp) return true
    if (unsaved === JSON.stringify(request.value._original) || (await store())) return true
    givenUp = typed()
    return false
  }
}
