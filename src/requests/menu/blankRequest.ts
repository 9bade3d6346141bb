import { forceArray } from '@/core/lookup'
import { getEmployeeFromId } from '@/core/people'
import { rootScope } from '@/core/rootScope'
import { who_is_my_boss } from '@/core/teams'
import type { Request } from '@/core/types'
import { factsOf } from '../kinds'
import { RequestTemplateService } from '../rules/newRequestTemplate'

/** A new request of the kind, with those who will approve it and those who were told the last time. */
export function blankRequest(kind: string): Request | undefined {
  const { employee, company } = rootScope
  const { hasNoApprovers, informsPeople } = factsOf(kind)
  const request = RequestTemplateService[kind]?.(employee, company)
  if (!request) return undefined
  // The user may come to another company, by a notification, before he sends it.
  request.companies_id ??= company?._id
  if (!hasNoApprovers) {
    request.related_employees_id = who_is_my_boss(employee?._id, company?.teams)
  }
  if (informsPeople) {
    const last = forceArray(employee?.last_involved_employees_id) ?? []
    request.involved_employees_id = last.filter((id) => getEmployeeFromId(id))
  }
  return request
}
