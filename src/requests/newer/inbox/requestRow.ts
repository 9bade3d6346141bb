import { chevronForward } from 'ionicons/icons'
import { go, hasScreen } from '@/core/navigation'
import { isItMe } from '@/core/people'
import { htmlToText } from '@/core/text'
import type { Request } from '@/core/types'
import { customOvertimeLabel } from '@/l10n/companyWording'
import { escaped } from '@/l10n/lookUp'
import { i18n } from '@/l10n/translator'
import { nameOfValue } from '@/l10n/valueNames'
import type { NavigationListItem } from '@/widgets/lists/rows'
import { factsOf, kindOf } from '../../kinds'
import { screenFromNewerInbox } from '../../requestScreen'
import { plainStatus } from '../../rules/status'

/** Kinds whose name stands in another part of the catalogues. */
const namedElsewhere = new Set(['flex_payment', 'time_sheet', 'benefit', 'form'])

/** How the newer inbox calls a kind of request or one of its subtypes, in the active company or in another. */
export function nameOfKind(kind: string, companyId?: string): string {
  if (kind === 'overtime') return customOvertimeLabel('common.overtime', companyId)
  return nameOfValue(namedElsewhere.has(kind) ? 'request-categories' : 'common', kind, i18n.t)
}

/** Of a single request: other subtypes than these are products or rules that have no name here. */
export const nameOfItsKind = ({ type, subtype, companies_id }: Request): string =>
  nameOfKind(((type === 'expense' || type === 'form') && subtype) || type, companies_id)

/** What these are about says more than the name of their kind. */
const describedKinds = new Set(['absence', 'sickness', 'expense'])

/** A step of its kind's own, such as an asked-for cancellation, counts as one of those that have a name. */
const nameOfStatus = (request: Request) =>
  i18n.t(`common.${request.status === 'rejected' ? 'rejected' : plainStatus(request)}`)

const asMarkup = (text: string) => String(escaped({ text }).text)

export function requestRow(request: Request): NavigationListItem {
  const { type, status, mobileDesc, longDesc, is_own, employees_id } = request
  const about = describedKinds.has(type) && longDesc ? [htmlToText(longDesc)] : []
  // The backend names the kind of one's own requests, and the owner of those of others.
  const details = is_own || isItMe(employees_id) ? about : [nameOfItsKind(request), ...about]
  const { state, params } = screenFromNewerInbox(request)
  return {
    itemRequest: true,
    leftIcon: factsOf(kindOf(request)).icon,
    name: mobileDesc,
    status,
    smallText: details.length ? [asMarkup(details.join(' · '))] : undefined,
    statusDesc: nameOfStatus(request),
    ...(hasScreen(state) && { rightIcon: chevronForward, action: () => void go(state, params) }),
  }
}
