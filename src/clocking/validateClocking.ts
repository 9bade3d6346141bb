import { isItMe } from '@/core/people'
import { t } from '@/l10n/translator'
import { showAlert } from '@/platform/dialogs'
import type { ClockingRequest, ClockingWeekEvent } from './ClockingRequest'
import { exceedsEffectiveTimeLimit, requireManualEffectiveClocking } from './clockingRules'
import { clockingSettings, type ClockingSettings } from './clockingSettings'
import { isClockingSlotFree } from './overlap'

export type ClockingMode = 'mine' | 'theirs'

/** Each is also the name of its message in the catalogues. */
export type ClockingFault =
  | 'required_effective'
  | 'required_project'
  | 'max_effective'
  | 'clocking_same_time'
  | 'future_clocking'
  | 'incorrect_dates'

interface Circumstances {
  mode: ClockingMode
  isMine: boolean
  /** The clockings that it must keep clear of. */
  events: readonly ClockingWeekEvent[] | undefined
  settings: ClockingSettings
}

/** The first thing that keeps a clocking from being saved. */
export function faultOfClocking(
  clocking: ClockingRequest,
  { mode, isMine, events, settings }: Circumstances,
): ClockingFault | undefined {
  const { startDate, stopDate } = clocking.data
  if (mode === 'mine' && clocking.status === 'pending' && stopDate) {
    if (requireManualEffectiveClocking(clocking, settings)) return 'required_effective'
    if (exceedsEffectiveTimeLimit(clocking, settings)) return 'max_effective'
  }
  if (!isMine) return undefined
  if (!isClockingSlotFree(clocking, events)) return 'clocking_same_time'
  const now = new Date()
  if ((startDate && startDate > now) || (stopDate && stopDate > now)) return 'future_clocking'
  if (clocking.subtype && (!startDate || (stopDate ?? now) < startDate)) return 'incorrect_dates'
  if (exceedsEffectiveTimeLimit(clocking, settings)) return 'max_effective'
  return undefined
}

export function messageOfFault(
  fault: ClockingFault,
  { limit_effective_time_hours }: ClockingSettings,
): string {
  const message = t(`clocking_detail.validations.${fault}`)
  return fault === 'max_effective' ? `${message}${limit_effective_time_hours}h` : message
}

export const showClockingFault = (fault: ClockingFault, settings = clockingSettings()): Promise<void> =>
  showAlert(messageOfFault(fault, settings), t('clocking_detail.validations.error'))

/** Whether the clocking may be saved; unless silent, the user is told why not before this completes. */
export async function validateClockingBeforeSave(
  clocking: ClockingRequest,
  { mode, events }: Pick<Circumstances, 'mode' | 'events'>,
  silent = false,
): Promise<boolean> {
  const settings = clockingSettings()
  const isMine = isItMe(clocking.employees_id)
  const fault = faultOfClocking(clocking, { mode, isMine, events, settings })
  if (!fault) return true
  if (!silent) await showClockingFault(fault, settings)
  return false
}
