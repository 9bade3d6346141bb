import { httpEndpoint } from '@/core/backendAddress'
import { inferTypes } from '@/core/dates'
import { http } from '@/core/http'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { getCompany } from '@/core/companies'
import type { Request, RequestData } from '@/core/types'
import { formWith } from '@/documents/FileService'
import { t } from '@/l10n/translator'

/** Receipts are read by a machine where the company pays for it. */
export const isScanned = (request: Pick<Request, 'type' | 'subtype' | 'companies_id'> | undefined): boolean =>
  request?.type === 'expense' &&
  request.subtype === 'ticket' &&
  Boolean(getCompany(request.companies_id)?.parametrization.ai_tickets)

/** What the machine has read on the picture; nothing when it could not. The receipt can always be typed. */
export async function scanExpenseTicket(path: string): Promise<RequestData | undefined> {
  showLoading(true, t('common.scanning-expense'))
  try {
    const form = await formWith(path, path.split('/').pop() || 'ticket.jpg')
    const { data } = await http.post<unknown>(`${httpEndpoint()}/ticket_scan/?origin=mobile`, form)
    return typeof data === 'object' && data !== null ? inferTypes(data as RequestData) : undefined
  } catch (error) {
    console.log('The receipt could not be read', error)
    return undefined
  } finally {
    hideLoading()
  }
}
