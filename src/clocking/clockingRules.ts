import { has_autoapprove } from '@/core/accessRules'
import { rootScope } from '@/core/rootScope'
import { who_is_my_boss } from '@/core/teams'
import { bookableProjects } from './bookableProjects'
import type { ClockingRequest } from './ClockingRequest'
import type { ClockingSettings } from './clockingSettings'

/** A duration is kept as a time of day; midnight stands for "not given". */
const isGiven = (duration: Date | null | undefined): duration is Date =>
  Boolean(duration && (duration.getHours() || duration.getMinutes()))

/** Whoever leads the user's teams decides on his clocking. */
export function assignDefaultApprovers(clocking: ClockingRequest): void {
  clocking.related_employees_id = who_is_my_boss(rootScope.employee?._id, rootScope.company?.teams)
}

/** Whether the user's own clockings need nobody's approval. */
export const autoApproveEnabled = (): boolean =>
  has_autoapprove(
    { type: 'clocking' },
    { employee: rootScope.employee, company: rootScope.company, isMine: true, readRequestSettings: true },
  )

/** Nobody is asked for a project where none is open to him. */
export const requireProjectIfNeeded = ({ data }: ClockingRequest, settings: ClockingSettings): boolean =>
  Boolean(settings.project_required) &&
  !settings.hide_project &&
  !data.clocking_project &&
  bookableProjects({ data }) !== undefined

/** For a clock out, which has no end yet. Work that is not effective at all has no such hours. */
export const requireEffectiveClocking = ({ data }: ClockingRequest, settings: ClockingSettings): boolean =>
  Boolean(settings.show_effective_time_clocking_hours) &&
  !data.non_effective_time_clocking &&
  !isGiven(data.effective_time_clocking_hours_date)

/** For a clocking that has its end. */
export const requireManualEffectiveClocking = (
  clocking: ClockingRequest,
  settings: ClockingSettings,
): boolean =>
  Boolean(clocking.data.startDate && clocking.data.stopDate) && requireEffectiveClocking(clocking, settings)

export function exceedsEffectiveTimeLimit(
  { data }: ClockingRequest,
  { limit_effective_time_hours: limit }: ClockingSettings,
): boolean {
  const duration = data.effective_time_clocking_hours_date
  if (!limit || !isGiven(duration)) return false
  return duration.getHours() + duration.getMinutes() / 60 > limit
}

type Edge = 'start' | 'stop'

/** The end of a clocking that is being typed never stands before its start, whichever was changed. */
export function keepStopAfterStart({ data }: ClockingRequest, changed: Edge): void {
  const { startDate, stopDate } = data
  if (!startDate) return
  if (stopDate ? stopDate < startDate : changed === 'start') data.stopDate = new Date(startDate)
}
