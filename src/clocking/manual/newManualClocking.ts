import { rootScope } from '@/core/rootScope'
import type { ClockingRequest } from '../ClockingRequest'
import { assignDefaultApprovers } from '../clockingRules'
import { clockingSettings } from '../clockingSettings'

const at = (day: Date, hour: number) => new Date(day.getFullYear(), day.getMonth(), day.getDate(), hour)

/** An office day, for the user to correct. */
export function newManualClocking(day: Date): ClockingRequest {
  const clocking: ClockingRequest = {
    type: 'clocking',
    subtype: 'manual',
    employees_id: rootScope.employee?._id,
    companies_id: rootScope.company?._id,
    data: { startDate: at(day, 9), stopDate: at(day, 18) },
  }
  if (clockingSettings().reconcile_clocking_schedule) clocking.data.clocking_reason = 'regular_schedule'
  assignDefaultApprovers(clocking)
  return clocking
}
