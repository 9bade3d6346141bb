import { chevronForward } from 'ionicons/icons'
import { go, screenState } from '@/core/navigation'
import type { Request } from '@/core/types'
import { factsOf, kindOf } from '@/requests/kinds'
import type { NavigationListItem } from '@/widgets/lists/rows'

/** Opens the month's list. The requests travel in memory. */
export const navigateExpensesDetail = (title: string, month_expenses: Request[]): Promise<void> =>
  go(screenState('profile_expenses_detail'), { month_expenses, title })

/** An expense in the list of its month; a tap leads to its own screen, in both generations the classic one. */
export const expenseRow = (request: Request, shown: Partial<NavigationListItem>): NavigationListItem => ({
  leftIcon: factsOf(kindOf(request)).icon,
  rightIcon: chevronForward,
  action: () =>
    void go(screenState('profile_expenses_detail_request'), { type: request.subtype, id: request._id }),
  ...shown,
})
