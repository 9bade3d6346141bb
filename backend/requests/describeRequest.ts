/*
 * Turns a stored request into what the caller receives, without changing the stored record. Ids
 * become employee records, the dates are settled first because the list texts are built from them,
 * and the results are laid over the request's own fields.
 */
import type { Call } from '../protocol/call.ts'
import { idList, part, parts, type StoredRecord } from '../store.ts'
import { describeFlexPayment } from './flexPayments.ts'
import { listTexts } from './listTexts.ts'

/** Fields that the backend works out for every request it sends. */
export const describedFields = [
  'is_own',
  'employees',
  'related_employees',
  'involved_employees',
  'escalated_employees',
  'startDate',
  'endDate',
  'shortDesc',
  'shortDesc2',
  'longDesc',
  'mobileDesc',
  'flex_payment',
] as const

/** The request with its people, list dates and list texts, as the caller gets it. */
export function describeRequest(request: StoredRecord, call: Call, mine: string[]): StoredRecord {
  const { state, account } = call
  const data = part(request, 'data')
  // An id without an employee is dropped, so these lists can be shorter than the stored ones.
  const people = (field: string) =>
    idList(request[field]).flatMap((id) => state.store.find('employees', id) ?? [])
  const owners = people('employees_id')
  // Requests without dates of their own take the time of their first history entry, so that they
  // can still be sorted. The end falls back on the start, which makes a single day.
  const start = String(data.startDate ?? request.start ?? parts(request, 'bpm_history')[0]?.ts ?? '')
  const end = String(data.endDate ?? request.end ?? start)
  const owner = owners.map(({ firstName, lastName }) => `${String(firstName)} ${String(lastName)}`).join(', ')
  const isOwn = idList(request.employees_id).some((id) => mine.includes(id))
  return {
    ...request,
    is_own: isOwn,
    employees: Array.isArray(request.employees_id) ? owners : owners[0],
    related_employees: people('related_employees_id'),
    involved_employees: people('involved_employees_id'),
    escalated_employees: people('escalated_employees_id'),
    startDate: start || undefined,
    endDate: end || undefined,
    flex_payment: describeFlexPayment(request, call),
    ...listTexts(request, { start, end, owner, isOwn }, account.language),
  }
}
