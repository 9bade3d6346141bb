import type { CodeRow, RequestData } from '@/core/types'
import { splitScannedAmount } from './taxLines'

/**
 * The ticket with what a machine has read on its receipt: each field that it has read counts, the others stay as the
 * user has filled them in. A category that the company does not know is left open.
 */
export function withScan(
  ticket: RequestData,
  scanned: RequestData,
  categories: readonly CodeRow[] | undefined,
): RequestData {
  const filled = { ...ticket, ...scanned }
  const category = filled.expense_type?.toLowerCase()
  if (categories?.some(({ code }) => code === category)) filled.expense_type = category
  else delete filled.expense_type
  splitScannedAmount(filled)
  return filled
}
