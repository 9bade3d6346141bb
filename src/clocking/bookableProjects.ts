import { get_employee_projects, get_employee_projects_for_location } from '@/core/projects'
import type { Company, Employee, GpsLocation } from '@/core/types'

/**
 * The codes of the projects that a clocking may carry: those open at the workplace where it began, else those of
 * the employee. Nothing when there is none to choose from.
 */
export function bookableProjects(
  employee: Employee | undefined,
  company: Company | undefined,
  startedAt: Partial<GpsLocation> | undefined,
): string[] | undefined {
  return (
    get_employee_projects_for_location(employee, company, startedAt?._id) ??
    get_employee_projects(employee, company)
  )
}
