import type { Request, RequestAction } from '@/core/types'
import { isDraftOvertime } from '../rules/overtime'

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

/** What one detail view lets people do that another doesn't, by kind or subtype. */
export interface DecisionRules {
  /** Changes wait for a button; those of other kinds are stored as soon as a field is left. */
  savedByButton: ReadonlySet<string>
  reopened: ReadonlySet<string>
  /** What the form holds must be in order before a request is opened again. */
  checksReopened?: boolean
}

const usualRules: DecisionRules = {
  savedByButton: new Set(['custom_vek']),
  reopened: new Set(['sickness', 'absence', 'custom_vek']),
}
export const rulesOfSharedForm: DecisionRules = {
  savedByButton: new Set(['custom_vek', 'remoting', 'mileage']),
  reopened: new Set([...usualRules.reopened, 'remoting', 'mileage']),
  checksReopened: true,
}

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

const isAmong = (kinds: ReadonlySet<string>, { type, subtype = '' }: Request) =>
  kinds.has(type) || kinds.has(subtype)

/** Whether a field that is left stores the request: its form has no button for that. */
export const isStoredByFields = (request: Request, { savedByButton }: DecisionRules = usualRules): boolean =>
  decidedHere.has(request.type) && !isAmong(savedByButton, request)

/** What the backend worked out by itself cannot be withdrawn. */
const canAskToCancel = (request: Request) => request.type !== 'overtime' || !isDraftOvertime(request)

export function decisionsOf(
  request: Request,
  { isOwner, isApprover, hasAutoApprove }: Viewer,
  { savedByButton, reopened, checksReopened }: DecisionRules = usualRules,
): Decision[] {
  const { type, status } = request
  if (!decidedHere.has(type)) return []
  if (isAmong(savedByButton, request) && isOwner && !status) return [steps.save]
  if (status === 'pending') {
    if (!isOwner) return [steps.reject, steps.approve]
    return isAmong(savedByButton, request) ? [steps.cancel, steps.save] : [steps.cancel]
  }
  const isCancelledAfterwards = cancelledAfterwards.has(type)
  if (isCancelledAfterwards && status === 'cancel_pending' && !isOwner) {
    return [steps.refuseCancelling, steps.acceptCancelling]
  }
  const mayAskToCancel = isCancelledAfterwards && status === 'done' && isOwner && canAskToCancel(request)
  const isOver = status === 'done' || status === 'canceled' || status === 'rejected'
  const mayReopen = isAmong(reopened, request) && isOver && (isApprover || hasAutoApprove)
  return [
    ...(mayAskToCancel ? [steps.askToCancel] : []),
    ...(mayReopen ? [{ ...steps.reopen, needsValidDates: checksReopened }] : []),
  ]
}
