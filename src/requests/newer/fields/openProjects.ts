import { getCompany } from '@/core/companies'
import { findBy } from '@/core/lookup'
import { get_employee_projects, projectOf } from '@/core/projects'
import type { Project, Request } from '@/core/types'

/** The projects that the owner of a request may book, and the one that it has already. */
export function openProjects({ employees_id, companies_id, data }: Request): Project[] {
  const company = getCompany(companies_id)
  const all = company?.projects ?? []
  const owner = [employees_id ?? []].flat()[0]
  const codes = get_employee_projects({ _id: owner ?? '' }, company) ?? []
  const open = codes.flatMap((code) => findBy(all, 'accountProject', code) ?? [])
  const chosen = projectOf(data?.project, open) ? undefined : projectOf(data?.project, all)
  return chosen ? [...open, chosen] : open
}
