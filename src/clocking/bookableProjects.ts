import { get_employee_projects, get_employee_projects_for_location } from '@/core/projects'
import { rootScope } from '@/core/rootScope'
import type { ClockingRequest } from './ClockingRequest'

/**
 * The codes of the projects that the user's clocking may carry: those open at the workplace where it began, else his
 * own. Nothing when there is none to choose from.
 */
export function bookableProjects({ data }: Pick<ClockingRequest, 'data'>): string[] | undefined {
  const { employee, company } = rootScope
  return (
    get_employee_projects_for_location(employee, company, data.start_location_match?._id) ??
    get_employee_projects(employee, company)
  )
}
