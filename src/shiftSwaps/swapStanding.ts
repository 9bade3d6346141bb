import type { Request } from '@/core/types'

const acceptances = ({ accepted_by_employees }: Request) => accepted_by_employees ?? []
const isExchange = ({ swap_type }: Request) => swap_type === 'swap_shift'

/** An exchange of shifts waits for both employees, and then for a manager; anything else for him alone. */
export const showPendingManagerApproval = (request: Request): boolean =>
  request.status === 'pending' && (!isExchange(request) || acceptances(request).length === 2)

export const showPendingPartnerApproval = (request: Request, me: string | undefined): boolean =>
  request.status === 'pending' &&
  isExchange(request) &&
  acceptances(request).length === 1 &&
  acceptances(request)[0].employees_id === me

export const showPendingYourselfApproval = (request: Request, me: string | undefined): boolean =>
  request.status === 'pending' &&
  isExchange(request) &&
  [request.employees ?? []].flat().some(({ _id }) => _id === me) &&
  !acceptances(request).some(({ employees_id }) => employees_id === me)

export type SwapDecision = 'accept' | 'approve' | 'cancel'

/** What the user is asked, if anything. Whoever takes part never approves, and only who has filed it withdraws it. */
export function decisionOf(request: Request, me: string | undefined): SwapDecision | undefined {
  if (request.status !== 'pending') return undefined
  const people = [request.employees_id ?? []].flat()
  if (showPendingYourselfApproval(request, me)) return 'accept'
  if (me && people.includes(me)) return people[0] === me ? 'cancel' : undefined
  return showPendingManagerApproval(request) ? 'approve' : undefined
}
