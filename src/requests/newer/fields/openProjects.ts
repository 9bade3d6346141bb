import { getCompanyById } from '@/core/AccessHelpers'
import { appStore } from '@/core/appStore'
import { findBy } from '@/core/lookup'
import { get_employee_projects } from '@/core/projects'
import type { Employee, Project } from '@/core/types'

/** Screens store a project's code or its id. */
export const projectOf = (stored: string | undefined, projects: readonly Project[] | undefined) =>
  findBy(projects, 'accountProject', stored) ?? findBy(projects, '_id', stored)

/**
 * The projects that the owner of a request may book, and the one that it has already. All of the company while it is not
 * known whose request it is.
 */
export function openProjects(owner: Partial<Employee> | undefined, stored: string | undefined): Project[] {
  const all = appStore.state.company.projects ?? []
  const company = owner?._id ? getCompanyById(owner.companies_id) : undefined
  if (!company) return all
  const codes = get_employee_projects({ _id: owner!._id! }, company) ?? []
  const open = codes.flatMap((code) => findBy(company.projects, 'accountProject', code) ?? [])
  const chosen = projectOf(stored, open) ? undefined : projectOf(stored, all)
  return chosen ? [...open, chosen] : open
}
