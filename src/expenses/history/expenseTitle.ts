/*
 * Turns an expense into its title: the subtype picks a function from a table, which is given the
 * request's data, or an empty object when there is none. An unlisted subtype ends in an empty
 * title.
 */
import { displayNameFromMasterTable } from '@/core/labels'
import { rootScope } from '@/core/rootScope'
import type { Request } from '@/core/types'
import { t } from '@/l10n/translator'

const titles: Record<string, (data: NonNullable<Request['data']>) => string> = {
  ticket({ expense_type }) {
    const category = displayNameFromMasterTable(rootScope.expenseCategories, expense_type ?? undefined)
    return t('expense-ticket.expense') + (category === undefined ? '' : ` (${category})`)
  },
  allowance: () => t('expense-allowance.allowances'),
  mileage({ amount, mileage }) {
    // A missing or zero amount or distance leaves the kilometres off; a mileage of 12.5 adds
    // "(12.50 km)".
    const distance = amount && mileage ? ` (${Number(mileage).toFixed(2)} km)` : ''
    return t('expense-mileage.mileage') + distance
  },
}

/** What an expense is called among others of its month. */
export const titleFromTicketData = ({ subtype, data }: Request): string =>
  titles[subtype ?? '']?.(data ?? {}) ?? ''
