import { shallowRef } from 'vue'
import { CrudService } from '@/core/CrudService'
import { requestsPerPage } from '@/core/requestList'
import { receivedLength } from '@/core/resourceProtocol'
import { rootScope } from '@/core/rootScope'
import type { Request } from '@/core/types'
import { expenseFilter, expensesByMonth, listParams, ownExpenses, type RequestsBy } from './expenseMonths'

const requests = new CrudService<Request>('requests')

/** The months as they were loaded last, shared by the screen that lists them and that of one month. */
export const expenses_by_month = shallowRef<RequestsBy<string>>()

/** Some of them are missing: a page did not arrive. */
export const isIncomplete = shallowRef(false)

/** The latest expenses come at once, whatever lies behind them; those follow in larger pages. */
const laterPage = 500

const monthsOf = (list: Request[]) =>
  expensesByMonth(ownExpenses(list, rootScope.employee?._id, rootScope.company?._id), 'MMMM - YYYY')

/** The month with which a page ends may go on in the next one, and half a sum is a wrong one. */
function withoutLast(months: RequestsBy<string>): RequestsBy<string> {
  const last = [...months.keys()].at(-1)
  if (last !== undefined) months.delete(last)
  return months
}

let newest = 0

/** For whoever leaves before all has arrived. */
export const stopLoadingMonths = () => void newest++

export async function loadExpenseMonths(): Promise<void> {
  const own = ++newest
  try {
    await loadPages(() => own === newest)
    if (own === newest) isIncomplete.value = false
  } catch (failure) {
    if (own === newest) isIncomplete.value = true
    throw failure
  }
}

async function loadPages(isNewest: () => boolean): Promise<void> {
  const isFirstLoad = !expenses_by_month.value
  const filter = expenseFilter(rootScope.employee?._id)
  const known = new Map<string | undefined, Request>()

  for (let limit = requestsPerPage, skip = 0, isLast = false; !isLast; skip += limit, limit = laterPage) {
    const page = await requests.list(listParams(filter, { limit, skip }), undefined, true)
    if (!isNewest()) return
    const before = known.size
    // An expense filed meanwhile pushes another one on to the next page.
    for (const request of page) known.set(request._id, request)
    isLast = receivedLength(page) < limit || known.size === before
    if (!isLast && !isFirstLoad) continue

    const months = monthsOf([...known.values()])
    if (isLast) expenses_by_month.value = months
    else if (months.size > 1) expenses_by_month.value = withoutLast(months)
  }
}
