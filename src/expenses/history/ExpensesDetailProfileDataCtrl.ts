import { onIonViewWillEnter } from '@ionic/vue'
import { computed } from 'vue'
import { stateParams } from '@/core/navigation'
import { rootScope } from '@/core/rootScope'
import type { Request } from '@/core/types'
import { t } from '@/l10n/translator'
import type { NavigationListItem } from '@/widgets/lists/rows'
import { ownExpenses, withStatus } from './expenseMonths'
import { titleFromTicketData } from './expenseTitle'
import { expenseRow } from './monthRows'
import { expenses_by_month, loadExpenseMonths } from './ownExpenseMonths'

const row = (request: Request) =>
  expenseRow(request, {
    name: titleFromTicketData(request),
    rightText: `${request.data?.amount ? Number(request.data.amount).toFixed(2) : 0} €`,
    rightTextClass: 'amount',
  })

/** The expenses of one month: those that are approved, and those that are not yet. */
export function ExpensesDetailProfileDataCtrl() {
  const { title, month_expenses } = stateParams() as { title?: string | null; month_expenses?: Request[] }
  const month_title = title ?? ''

  /** It opens with what it was given. Whoever comes back from an expense may have changed it. */
  let isOpen = false
  onIonViewWillEnter(() => {
    if (isOpen) loadExpenseMonths().catch(() => console.log('The expenses could not be renewed'))
    isOpen = true
  })

  const rows = computed<NavigationListItem[]>(() => {
    const months = expenses_by_month.value
    const list = (months ? months.get(month_title) : month_expenses) ?? []
    const own = ownExpenses(list, rootScope.employee?._id, rootScope.company?._id)
    const section = (name: string, requests: Request[]): NavigationListItem[] =>
      requests.length
        ? [{ divider: true, title: t(`expenses-detail-profile-data.${name}`) }, ...requests.map(row)]
        : []
    return [
      ...section('approved', withStatus(own, 'done')),
      ...section('pending-approve', withStatus(own, 'pending')),
    ]
  })

  return { month_title, rows }
}
