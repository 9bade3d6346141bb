import { chevronForward } from 'ionicons/icons'
import { go, hasScreen } from '@/core/navigation'
import { htmlToText } from '@/core/text'
import type { Request } from '@/core/types'
import { customOvertimeLabel } from '@/l10n/companyWording'
import { i18n } from '@/l10n/translator'
import type { NavigationListItem } from '@/widgets/lists/rows'
import { factsOf, kindOf } from '../../kinds'
import { screenFromNewerInbox } from '../../requestScreen'

/** Kinds whose name stands in another part of the catalogues. */
const namedElsewhere = new Set(['flex_payment', 'time_sheet', 'benefit'])

/** How the newer inbox calls a kind of request or one of its subtypes. */
export function nameOfKind(kind: string): string {
  if (kind === 'overtime') return customOvertimeLabel('common.overtime')
  return i18n.t(`${namedElsewhere.has(kind) ? 'request-categories' : 'common'}.${kind}`)
}

/** What these are about says more than how they stand, which the colour tells. */
const describedKinds = new Set(['absence', 'sickness', 'expense'])

export function requestRow(request: Request): NavigationListItem {
  const { type, subtype, status, mobileDesc, longDesc } = request
  const kind = subtype ?? type
  const { state, params } = screenFromNewerInbox(request)
  return {
    itemRequest: true,
    leftIcon: factsOf(kindOf(request)).icon,
    name: mobileDesc,
    status,
    statusDesc: (describedKinds.has(kind) && htmlToText(longDesc)) || i18n.t(`common.${status}`),
    ...(hasScreen(state) && { rightIcon: chevronForward, action: () => void go(state, params) }),
  }
}
