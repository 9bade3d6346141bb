import { get_my_levels_for_employee } from '@/core/teams'
import type { Company, Request, WhoAmI } from '@/core/types'

/** The kinds that several people may have to approve, one after the other. */
const kindsWithVotes = new Set(['vacation', 'absence', 'allowance', 'mileage', 'ticket', 'overtime'])

/** Whether to tell that somebody has approved and somebody else still has to. */
export function shouldShowApprovalInfo(request: Request | undefined, company: Company | undefined): boolean {
  if (!company?.parametrization?.show_approval_policy || request?.status !== 'pending') return false
  const kind = request.type === 'expense' ? request.subtype : request.type
  return kindsWithVotes.has(kind ?? '') && Boolean(request.vote_chain?.length)
}

/** Whether it is this user's turn to approve. */
export function canApproveByPolicy(
  request: Partial<Request> | undefined,
  company: Company | undefined,
  whoAmI: (WhoAmI & { email?: string }) | undefined,
): boolean {
  if (!company?.parametrization?.show_approval_policy || !request?.current_policy) return true
  const role = whoAmI?.companiesAuthz?.find(({ _id }) => _id === company._id)?.role
  const { admin_rules, flow_id } = request.current_policy
  if (role === 'admin' || (admin_rules && role === 'company')) return true
  if (whoAmI?.email && request.vote_chain?.includes(whoAmI.email)) return false

  const owner = [request.employees_id ?? []].flat()[0] ?? ''
  const levels = get_my_levels_for_employee(whoAmI?.all_employees_id, owner, company.teams)
  if (!levels) return false
  const done = request.approval_map?.done
  if (!done) return Boolean(levels[1])
  if (flow_id !== 'hierarchical') return true
  const reached = Math.max(0, ...Object.keys(done).map((key) => Number(key[0]) || 0))
  return Boolean(levels[reached + 1])
}
