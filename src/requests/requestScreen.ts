import { go, hasScreen, screenState, type StateParams } from '@/core/navigation'
import type { Company, Request } from '@/core/types'
import { factsOf, isShownByNewer, kindOf } from './kinds'

type Shown = Pick<Request, '_id' | 'type' | 'subtype' | 'vantrel'>

interface RequestScreen {
  state: string
  params: StateParams
}

function screenOf({ _id: id, type, subtype, vantrel }: Shown, showsNewer: boolean): RequestScreen {
  if (showsNewer) return { state: screenState('basic_request'), params: { id, type } }
  // Only the subtypes of expenses have screens of their own.
  const kind = type === 'expense' ? (subtype ?? 'ticket') : type
  return { state: screenState(vantrel ? `${kind}_vantrel` : kind), params: { id } }
}

/** The detail screen of a request, and what it is opened with. */
export const screenOfRequest = (
  request: Shown,
  company: Pick<Company, 'parametrization'> | undefined,
): RequestScreen => screenOf(request, isShownByNewer(request.type, company))

/** The same from the newer inbox, which asks no company. */
export function screenFromNewerInbox(request: Shown): RequestScreen {
  const { views, hasSharedForm } = factsOf(kindOf(request))
  return screenOf(request, views === 'newer' || Boolean(hasSharedForm))
}

/** Whether this app has a screen for the request at all; clockings, for one, have none of their own. */
export const hasRequestScreen = (request: Shown, company: Company | undefined): boolean =>
  hasScreen(screenOfRequest(request, company).state)

export function openRequest(request: Shown, company: Company | undefined): Promise<void> {
  const { state, params } = screenOfRequest(request, company)
  return go(state, params)
}
