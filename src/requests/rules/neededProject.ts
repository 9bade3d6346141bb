import { getCompany } from '@/core/companies'
import type { Project, Request } from '@/core/types'

const settings: Record<string, string | undefined> = {
  ticket: 'expenses_project_required',
  mileage: 'mileage_project_required',
  allowance: 'allowance_project_required',
}

/**
 * Whether the request's company books such expenses to projects. Nobody is asked for one where there are none to choose
 * from, which are all of the company's unless a form offers fewer.
 */
export function needsProject(request: Request | undefined, offered?: readonly Project[]): boolean {
  if (request?.type !== 'expense') return false
  const { parametrization, projects } = getCompany(request.companies_id) ?? {}
  return Boolean(
    parametrization?.[settings[request.subtype ?? ''] ?? ''] && (offered ?? projects ?? []).length,
  )
}

/** It has to name one, for as long as that can be mended. */
export const lacksProject = (request: Request | undefined, offered?: readonly Project[]): boolean =>
  needsProject(request, offered) && !request?.data?.project && (request?.status ?? 'pending') === 'pending'
