import { go, hasScreen, screenState, type StateParams } from '@/core/navigation'
import type { Company, Request } from '@/core/types'

/** Kinds that only the newer detail knows. */
const alwaysNewer = new Set([
  'question_and_answer',
  'suggestion',
  'shift_confirmation',
  'change_manager',
  'custom_vek',
])
/** Kinds that it shows where the company asks for the newer screens. */
const newerOnDemand = new Set(['overtime', 'remoting', 'sickness', 'expense', 'absence'])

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
): RequestScreen =>
  screenOf(
    request,
    alwaysNewer.has(request.type) ||
      Boolean(company?.parametrization.show_new_mobile_requests && newerOnDemand.has(request.type)),
  )

/** The same from the newer inbox, which asks no company. */
export const screenFromNewerInbox = (request: Shown): RequestScreen =>
  screenOf(
    request,
    alwaysNewer.has(request.type) || request.type === 'remoting' || request.subtype === 'mileage',
  )

/** Whether this app has a screen for the request at all; clockings, for one, have none of their own. */
export const hasRequestScreen = (request: Shown, company: Company | undefined): boolean =>
  hasScreen(screenOfRequest(request, company).state)

export function openRequest(request: Shown, company: Company | undefined): Promise<void> {
  const { state, params } = screenOfRequest(request, company)
  return go(state, params)
}
