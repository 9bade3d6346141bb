import { isNewViewsUser } from '@/core/companies'
import { goBack, stateParams } from '@/core/navigation'
import { reloadRequest } from './classic/saves'
import { factsOf, kindsWith } from './kinds'

/** Whether its view has to look: the address tells only that a request is an expense. */
const mayHaveSharedForm = (type: string) =>
  kindsWith('hasSharedForm').some((kind) => (factsOf(kind).type ?? kind) === type)

/** The screen that shows a newer view of the request that its address names. */
export function BasicRequestHostCtrl() {
  const { id, type } = stateParams() as { id: string; type: string }
  return {
    id,
    type,
    isInSharedForm: isNewViewsUser() && mayHaveSharedForm(type),
    goBack: () => goBack(),
    reloadRequest,
  }
}
