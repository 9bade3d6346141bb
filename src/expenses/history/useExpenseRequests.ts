/*
 * Prepares the cards of all months and the list of a single month. The months handed in are kept
 * twice: for the caller's own cards, and in a variable of the module that outlives the screen. The
 * single month starts from the title and requests in the route parameters, but prefers the shared
 * months as soon as there are some, looked up by that title.
 */
import { computed, shallowRef } from 'vue'
import { appStore } from '@/core/appStore'
import { routerBridge } from '@/core/routerBridge'
import type { Request } from '@/core/types'
import { i18n } from '@/l10n/translator'
import type { CardListItem, NavigationListItem } from '@/widgets/lists/rows'
import { ownExpenses, totalOf, withStatus, type RequestsBy } from './expenseMonths'
import { expenseRow, navigateExpensesDetail } from './monthRows'

/** Expenses of a month by the code of their currency. */
export type Months = Map<string, RequestsBy<string>>

function monthCard(month: string, currencies: RequestsBy<string>): CardListItem {
  const amount = (list: Request[], currency: string) => `${totalOf(list)} ${currency}`
  // Needs at least one currency, since taking apart the first entry of an empty map throws. Sums
  // in different currencies cannot be added, so with several of them the title stays without an
  // amount and each has its own line below.
  const [[currency, list], ...others] = currencies
  return {
    title: { leftValue: month, rightValue: others.length ? '' : amount(list, currency) },
    content: [...currencies].map(([code, requests]) => ({
      bubble: true,
      leftValue: `${i18n.t('expenses-profile-data.approved')}: ${amount(withStatus(requests, 'done'), code)}`,
      rightValue: `${i18n.t('expenses-profile-data.pending')}: ${amount(withStatus(requests, 'pending'), code)}`,
    })),
    // The detail screen takes a flat list, so the requests arrive currency after currency.
    navigate: () => void navigateExpensesDetail(month, [...currencies.values()].flat()),
  }
}

/** The year as it was loaded last: the screen of one month looks here for what has changed since it was opened. */
const latest = shallowRef<Months>()

/** What the newer views of the expense history show. */
export function useExpenseRequests() {
  const months = shallowRef<Months>(new Map())
  const month = shallowRef<{ title: string; given: Request[] }>()

  const own = computed(() => {
    if (!month.value) return []
    const { title, given } = month.value
    // Once months are loaded, a title that they lack gives an empty list; it does not fall back on
    // the requests handed over.
    const list = latest.value ? [...(latest.value.get(title)?.values() ?? [])].flat() : given
    // Filtered once more, because the requests from the route have not been checked here for
    // employee, company or status.
    return ownExpenses(list, appStore.state.employee._id, appStore.state.company._id)
  })

  // The heading is there even when no request has the status; a single row with the text for
  // `none` then stands in for the list.
  const section = (status: 'done' | 'pending', title: string, none: string): NavigationListItem[] => {
    const rows = withStatus(own.value, status).map((request) =>
      expenseRow(request, { name: request.mobileDesc }),
    )
    const text = (name: string) => i18n.t(`expenses-detail-profile-data.${name}`)
    const bubble = status === 'done' ? 'approved-bubble' : 'pending-bubble'
    return [{ divider: true, title: text(title), bubble }, ...(rows.length ? rows : [{ name: text(none) }])]
  }

  return {
    initializeForDetailOptions(expenses_by_month: Months) {
      months.value = latest.value = expenses_by_month
    },
    expenseDetailOptions: computed(() => [...months.value].map(([month, list]) => monthCard(month, list))),
    initialize() {
      month.value = {
        title: String(routerBridge.params('title') ?? ''),
        given: (routerBridge.params('month_expenses') ?? []) as Request[],
      }
    },
    expenseDetailList: computed(() => [
      ...section('done', 'approved', 'no-approved-expenses'),
      ...section('pending', 'pending-approve', 'no-expenses-pending-approve'),
    ]),
  }
}
