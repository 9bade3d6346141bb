import type { Request, RequestAction } from '@/core/types'

/** What the user is to the request that he looks at. */
export interface Viewer {
  isOwner: boolean
  isApprover: boolean
  hasAutoApprove: boolean
}

export interface Decision {
  action: RequestAction
  label: string
  tone: 'main' | 'good' | 'warning'
  /** What is typed must be in order first. */
  needsValidDates?: boolean
}

/** Kinds that are decided below their form; the others have their steps in the form itself. */
const decidedHere = new Set(['overtime', 'remoting', 'expense', 'sickness', 'absence', 'custom_vek'])
const reopened = new Set(['sickness', 'absence', 'custom_vek'])
const cancelledAfterwards = new Set(['overtime', 'remoting'])

const steps = {
  reject: { action: 'reject', label: 'common.reject', tone: 'warning' },
  approve: { action: 'close', label: 'common.approve', tone: 'good', needsValidDates: true },
  cancel: { action: 'cancel', label: 'common.cancel', tone: 'warning' },
  save: { action: 'save', label: 'common.save', tone: 'main', needsValidDates: true },
  refuseCancelling: { action: 'reject_cancellation', label: 'common.reject', tone: 'warning' },
  acceptCancelling: { action: 'accept_cancellation', label: 'common.approve', tone: 'good' },
  askToCancel: { action: 'cancel_approved', label: 'common.request-cancel', tone: 'warning' },
  reopen: { action: 'reopen', label: 'common.reopen', tone: 'main' },
} satisfies Record<string, Decision>

/** Overtime that the backend worked out has no times of its own, and nothing to be withdrawn. */
const canAskToCancel = ({ type, data, extra_hours_detail }: Request) =>
  type !== 'overtime' ||
  Boolean(data?.startTime || data?.endTime) ||
  !Object.keys(extra_hours_detail ?? {}).length

export function decisionsOf(request: Request, { isOwner, isApprover, hasAutoApprove }: Viewer): Decision[] {
  const { type, status } = request
  if (!decidedHere.has(type)) return []
  if (type === 'custom_vek' && isOwner && !status) return [steps.save]
  if (status === 'pending') {
    if (!isOwner) return [steps.reject, steps.approve]
    return type === 'custom_vek' ? [steps.cancel, steps.save] : [steps.cancel]
  }
  if (cancelledAfterwards.has(type)) {
    if (status === 'cancel_pending' && !isOwner) return [steps.refuseCancelling, steps.acceptCancelling]
    if (status === 'done' && isOwner && canAskToCancel(request)) return [steps.askToCancel]
  }
  const isOver = status === 'done' || status === 'canceled' || status === 'rejected'
  return reopened.has(type) && isOver && (isApprover || hasAutoApprove) ? [steps.reopen] : []
}
