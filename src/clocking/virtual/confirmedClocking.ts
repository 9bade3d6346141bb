import dayjs from 'dayjs'
import { fromUTC } from '@/core/dates'
import { rootScope } from '@/core/rootScope'
import { duration } from '@/quadrant/time/breaks'
import type { ClockingRequest } from '../ClockingRequest'
import { assignDefaultApprovers } from '../clockingRules'
import type { VirtualClocking } from './proposals'

function effectiveTime(proposal: VirtualClocking): Date {
  if (proposal.effective_time_clocking_hours_date) return fromUTC(proposal.effective_time_clocking_hours_date)
  const { hours, minutes, seconds } = duration(proposal.effective_time_clocking_hours)
  return new Date(1970, 0, 1, hours, minutes, seconds)
}

/** The clocking that a confirmed proposal becomes. */
export function confirmedClocking(proposal: VirtualClocking): ClockingRequest {
  const { startDate, stopDate } = proposal
  const clocking: ClockingRequest = {
    type: 'clocking',
    subtype: 'manual',
    virtually_confirmed: true,
    data: {
      startDate,
      // A night's work ends on the next day, though the account writes its end on the first.
      stopDate: stopDate < startDate ? dayjs(stopDate).add(1, 'day').toDate() : stopDate,
      effective_time_clocking_hours_date: effectiveTime(proposal),
    },
    employees_id: rootScope.employee?._id,
    mobile: true,
  }
  assignDefaultApprovers(clocking)
  return clocking
}
