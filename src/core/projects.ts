import { findBy } from './lookup'
import { my_teams_id } from './teams'
import type { Company, Employee, GpsLocation, Project, Team } from './types'

/** A project that the employee may book, with why it is open to him. */
export interface OpenProject {
  /** The project's code, which forms store. */
  id: string
  generic?: true
  location?: true
  team?: true
}

/** The project that a record names: by its code, as most forms store it, or by its id. */
export const projectOf = (stored: string | number | undefined, projects: readonly Project[] | undefined) =>
  findBy(projects, 'accountProject', stored) ?? findBy(projects, '_id', stored)

type EmployeeId = Pick<Employee, '_id'> | undefined
type Projects = Pick<Company, 'projects' | 'teams'> | undefined
type Listed = readonly string[] | null | undefined

/** Nothing in place of an empty list: screens take that for "no restriction known". */
function openProjects(
  company: Pick<Company, 'projects'>,
  reasonFor: (project: Project) => Omit<OpenProject, 'id'> | undefined,
  metadata?: boolean,
): OpenProject[] | string[] | undefined {
  const open = (company.projects ?? []).flatMap((project) => {
    const reason = reasonFor(project)
    return reason ? { id: project.accountProject, ...reason } : []
  })
  if (!open.length) return undefined
  return metadata ? open : open.map(({ id }) => id)
}

const sharesOne = (listed: Listed, own: readonly string[]) => listed?.some((id) => own.includes(id)) ?? false

/** The projects that the employee may book anywhere. */
export function get_employee_projects(employee: EmployeeId, company: Projects): string[] | undefined
export function get_employee_projects(
  employee: EmployeeId,
  company: Projects,
  metadata: true,
): OpenProject[] | undefined
export function get_employee_projects(employee: EmployeeId, company: Projects, metadata?: true) {
  if (!employee || !company) return undefined
  const ownTeams = my_teams_id(employee._id, company.teams)
  // Stored null is a restriction that nobody meets, unlike a list that is missing or empty.
  const isOpen = (listed: Listed) => listed === undefined || listed?.length === 0
  return openProjects(
    company,
    ({ teams, gps_locations }) => {
      if (isOpen(teams) && isOpen(gps_locations)) return { generic: true }
      return sharesOne(teams, ownTeams) ? { team: true } : undefined
    },
    metadata,
  )
}

/** The projects that the employee may book at a workplace of the clocking. */
export function get_employee_projects_for_location(
  employee: EmployeeId,
  company: Projects,
  location_id: string | undefined,
): string[] | undefined
export function get_employee_projects_for_location(
  employee: EmployeeId,
  company: Projects,
  location_id: string | undefined,
  metadata: true,
): OpenProject[] | undefined
export function get_employee_projects_for_location(
  employee: EmployeeId,
  company: Projects,
  location_id: string | undefined,
  metadata?: true,
) {
  if (!employee || !company || !location_id) return undefined
  const ownTeams = my_teams_id(employee._id, company.teams)
  return openProjects(
    company,
    ({ teams, gps_locations }) => {
      if (teams?.length && !sharesOne(teams, ownTeams)) return undefined
      if (gps_locations?.length && !gps_locations.includes(location_id)) return undefined
      if (!teams?.length && !gps_locations?.length) return { generic: true }
      return { ...(teams?.length && { team: true }), ...(gps_locations?.length && { location: true }) }
    },
    metadata,
  )
}

/** The workplaces at which the employee may clock; null for a company without settings. */
export function get_employee_locations(
  employee: EmployeeId,
  company: (Projects & Partial<Pick<Company, 'parametrization'>>) | undefined,
  do_not_exclude_involved?: boolean,
): GpsLocation[] | null {
  if (!company?.parametrization) return null
  const isOf = ({ exclude_involved, last_related_employees_id, last_involved_employees_id }: Team) => {
    if (!employee?._id) return false
    if (last_related_employees_id?.includes(employee._id)) return true
    const countsMembers = do_not_exclude_involved || !exclude_involved
    return countsMembers && Boolean(last_involved_employees_id?.includes(employee._id))
  }
  const ownTeams = (company.teams ?? []).filter(isOf).map(({ _id }) => _id)
  return (company.parametrization.gps_locations ?? []).filter(({ _id }) => {
    const projects = (company.projects ?? []).filter(({ gps_locations }) => gps_locations?.includes(_id))
    return !projects.length || projects.some(({ teams }) => !teams?.length || sharesOne(teams, ownTeams))
  })
}
