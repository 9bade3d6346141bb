import type { ClockingRequest } from '../ClockingRequest'

interface Viewer {
  isMine: boolean
  /** The clocking is too old for him to change it. */
  isLocked: boolean
  /** The screen can store changes; others only show the clocking and let it be decided on. */
  canStore: boolean
}

/** What somebody may do with the clocking in the detail. */
export function detailAccess(
  { status, subtype, data }: ClockingRequest,
  { isMine, isLocked, canStore }: Viewer,
) {
  const isPending = status === 'pending'
  const isManual = subtype === 'manual'
  const mayChange = canStore && !isLocked && isPending
  /** What was clocked live or is approved already goes back to be approved before anything can be changed. */
  const needsReopening = canStore && !isLocked && ((isMine && subtype === 'auto') || status === 'done')
  return {
    needsReopening,
    canCancel: mayChange && isMine,
    canDecide: !isMine && isPending && isManual && Boolean(data.startDate && data.stopDate),
    canPick: mayChange && isMine,
    locked: {
      start: !(mayChange && isMine && isManual),
      stop: !(mayChange && isMine && (isManual || data.stopDate)),
      nonEffective: !(mayChange && isMine),
      hours: !mayChange,
      approvers: !canStore || isLocked,
      notes: !canStore || !isPending || needsReopening,
    },
  }
}
