import { computed, shallowRef } from 'vue'
import { CrudService } from '@/core/CrudService'
import { rootScope } from '@/core/rootScope'
import type { Request } from '@/core/types'
import { t } from '@/l10n/translator'
import type { CardListItem } from '@/widgets/rows'
import { whenShown } from '@/widgets/whenShown'
import {
  expenseFilter,
  expensesByMonth,
  listParams,
  ownExpenses,
  totalOf,
  withStatus,
  type RequestsBy,
} from './expenseMonths'
import { navigateExpensesDetail } from './monthRows'

const requests = new CrudService<Request>('requests')

/** The months as they were loaded last. The screen of one month looks here for what has changed since it was opened. */
export const expenses_by_month = shallowRef<RequestsBy<string>>()

/** The employee's expenses since the beginning, month by month. */
export function ExpensesProfileDataCtrl() {
  expenses_by_month.value = undefined

  const load = () =>
    requests.list(listParams(expenseFilter(rootScope.employee?._id)), undefined, true).then((list) => {
      const own = ownExpenses(list, rootScope.employee?._id, rootScope.company?._id)
      return expensesByMonth(own, 'MMMM - YYYY')
    })
  const { isWaiting } = whenShown(load, (months) => (expenses_by_month.value = months))

  const cards = computed<CardListItem[]>(() =>
    [...(expenses_by_month.value ?? [])].map(([month, list]) => ({
      title: { leftValue: month, rightValue: `${totalOf(list)} €` },
      content: [
        {
          bubble: true,
          leftValue: `${t('expenses-profile-data.approved')}: ${totalOf(withStatus(list, 'done'))} €`,
          rightValue: `${t('expenses-profile-data.pending')}: ${totalOf(withStatus(list, 'pending'))} €`,
        },
      ],
      navigate: () => void navigateExpensesDetail(month, list),
    })),
  )

  return { cards, isWaiting }
}
