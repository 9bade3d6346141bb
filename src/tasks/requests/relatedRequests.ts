import { appStore } from '@/core/appStore'
import { ComponentCrudService } from '@/core/ComponentCrudService'
import { findBy } from '@/core/lookup'
import { getFullNameFromEmployee } from '@/core/people'
import type { Employee, Request } from '@/core/types'
import { i18n } from '@/l10n/translator'
import type { TaskRequestLink } from '../taskTypes'

/** A request that a task has sent. */
export interface RelatedRequest extends Request {
  /** Of a form. */
  name?: string
  to_employees?: Pick<Employee, 'firstName' | 'lastName' | 'lastName2'>
  to_employees_id?: string
}

const requests = new ComponentCrudService<RelatedRequest>('requests')

/** Most are known by what the task calls them; those sent to many people at once have names of their own. */
export async function loadRelatedRequests(link: TaskRequestLink): Promise<RelatedRequest[]> {
  const filter = JSON.stringify({ _id: { $in: link.related_requests_id } })
  const found = await requests.list(null, { filter, list: false }, true, null)
  if (link.type === 'massive_form' || link.status === 'canceled' || !link.shortDesc) return found
  return found.map((request) => ({ ...request, shortDesc: link.shortDesc }))
}

function subjectOf({ type, subtype, name, shortDesc }: RelatedRequest): string | undefined {
  if (type !== 'form') return shortDesc
  if (subtype === 'survey') return name
  return i18n.t(subtype === 'evaluation' ? 'common.evaluate' : 'common.survey')
}

/** What was sent, and to whom where that is known. */
export function requestName(request: RelatedRequest): string {
  const { to_employees, to_employees_id, employees_id } = request
  const id = to_employees_id ?? [employees_id].flat()[0]
  const person = getFullNameFromEmployee(to_employees ?? findBy(appStore.state.all_people_unique, '_id', id))
  return [subjectOf(request), ...(person ? [i18n.t('common.at'), person] : [])].filter(Boolean).join(' ')
}

/** Of the screen on which a request of this kind is opened from a task. */
export function screenOfLink({ type }: TaskRequestLink): string | undefined {
  const kind = ['signature', 'certified_delivery', 'form'].find((one) => type.includes(one))
  return kind && `${kind}_from_process_task_detail`
}
