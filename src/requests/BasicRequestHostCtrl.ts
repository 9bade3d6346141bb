import { goBack, stateParams } from '@/core/navigation'
import { reloadRequest } from './classic/saves'

/** The screen that shows a newer view of the request that its address names. */
export function BasicRequestHostCtrl() {
  const { id, type } = stateParams() as { id: string; type: string }
  return { id, type, goBack: () => goBack(), reloadRequest }
}
