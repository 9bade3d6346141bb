import { isNewViewsUser } from '@/core/companies'
import { goBack, stateParams } from '@/core/navigation'
import { reloadRequest } from './classic/saves'

/** Kinds whose stored requests users of the newer views see in the form in which they write them. */
const inSharedForm = new Set(['custom_vek', 'remoting', 'expense'])

/** The screen that shows a newer view of the request that its address names. */
export function BasicRequestHostCtrl() {
  const { id, type } = stateParams() as { id: string; type: string }
  const isNewViewRequest = isNewViewsUser() && inSharedForm.has(type)
  return {
    id,
    type,
    view: isNewViewRequest ? 'CreateOrEditRequestView' : 'BasicRequest',
    goBack: () => goBack(),
    reloadRequest,
  }
}
