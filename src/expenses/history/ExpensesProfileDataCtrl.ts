import { computed, onScopeDispose } from 'vue'
import { t } from '@/l10n/translator'
import type { CardListItem } from '@/widgets/lists/rows'
import { whenShown } from '@/widgets/screen/whenShown'
import { totalOf, withStatus } from './expenseMonths'
import { navigateExpensesDetail } from './monthRows'
import { expenses_by_month, isIncomplete, loadExpenseMonths, stopLoadingMonths } from './ownExpenseMonths'

/** The employee's expenses since the beginning, month by month. */
export function ExpensesProfileDataCtrl() {
  expenses_by_month.value = undefined
  isIncomplete.value = false

  const { isWaiting, hasFailed, refresh } = whenShown(loadExpenseMonths)
  onScopeDispose(stopLoadingMonths)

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

  return { cards, isWaiting, hasFailed, isIncomplete, refresh }
}
