import { failingFields, validators } from '@/expenses/requestRules'
import type { RequestData } from '@/core/types'
import { taxesMatchTotal } from './taxLines'

/** What a ticket can lack, in the order in which the user is asked for it. */
const askedInOrder = ['amount', 'expense_type', 'currency', 'startDate', 'merchant_id', 'invoice_id'] as const

/** The first thing that keeps a ticket from being sent; a certified one also names its provider and invoice. */
export function faultOfTicket(
  data: RequestData,
  isCertified: boolean,
): (typeof askedInOrder)[number] | 'tax_lines' | undefined {
  const rules = isCertified ? validators.expense_ticket_certified : validators.expense_ticket
  const failing: Partial<Record<string, true>> | undefined = failingFields(data, rules)
  if (failing) return askedInOrder.find((field) => failing[field])
  return taxesMatchTotal(data, { emptyIsZero: true }) ? undefined : 'tax_lines'
}
