import { getCompany } from '@/core/companies'
import { groupBy } from '@/core/lookup'
import { isItMe } from '@/core/people'
import { rootScope } from '@/core/rootScope'
import type { Request } from '@/core/types'
import { canApproveByPolicy } from '../rules/approvalPolicy'

const alwaysValidated = new Set(['expense', 'vacation', 'overtime', 'remoting', 'benefit', 'flex_payment'])
/** Kinds that go along with others; alone they are no reason to begin. */
const goAlong = new Set(['time_report', 'time_sheet'])

/** Where several approve one after the other, it stays pending before the user's turn, and after it. */
export const isMyTurn = (request: Partial<Request>): boolean =>
  canApproveByPolicy(request, getCompany(request.companies_id), rootScope.whoAmI)

/** Nobody decides on his own, or before his turn. */
const awaitsDecision = (request: Request) =>
  request.status === 'pending' && !request.is_own && !isItMe(request.employees_id) && isMyTurn(request)

/** Whether the request is a reason to validate several at once; its own company says so. */
export function callsForValidation(request: Request): boolean {
  const { type, companies_id } = request
  if (!awaitsDecision(request)) return false
  const company = getCompany(companies_id)
  if (type === 'change_manager') return Boolean(company?.parametrization.show_change_manager_request)
  if (type === 'custom_vek') return Boolean(company?.parametrization.show_custom_vek)
  return alwaysValidated.has(type)
}

/** Those that can be validated, by what they are, in the order of the list. */
export const validationGroups = (requests: readonly Request[]): Map<string, Request[]> =>
  groupBy(
    requests.filter(
      (request) => callsForValidation(request) || (awaitsDecision(request) && goAlong.has(request.type)),
    ),
    ({ type, subtype }) => (subtype ? `${type}_${subtype}` : type),
  )

/** What a group is called: it may hold requests of several companies, each with a word of its own for the kind. */
export const nameOfGroup = (requests: readonly Request[], nameOf: (request: Request) => string): string =>
  [...new Set(requests.map(nameOf))].join(', ')

/** Chooses them all, or none when all of them are chosen already. */
export function toggleAll(chosen: ReadonlySet<string>, requests: readonly { _id?: string }[]): Set<string> {
  const ids = requests.map(({ _id }) => _id!)
  const others = [...chosen].filter((id) => !ids.includes(id))
  return new Set(ids.every((id) => chosen.has(id)) ? others : [...others, ...ids])
}
