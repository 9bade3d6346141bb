import type { Call } from '../protocol/call.ts'
import { idList, part, type StoredRecord } from '../store.ts'

/** The conflicts that leave by the day makes, by kind of request. */
export const daysOff: Record<string, string | undefined> = {
  vacation: 'existing_vacation',
  absence: 'existing_absence',
  sickness: 'existing_sickness',
}

const withdrawn = new Set(['canceled', 'rejected'])

/** What else the same people have filed, save what came to nothing. */
export const othersOf = (request: StoredRecord, { state }: Call): StoredRecord[] =>
  state.store
    .list('requests')
    .filter(
      ({ _id, status, employees_id }) =>
        _id !== request._id &&
        !withdrawn.has(String(status)) &&
        idList(employees_id).some((id) => idList(request.employees_id).includes(id)),
    )

export const conflict = (type: string, request: StoredRecord, can_be_forced: boolean) => ({
  type,
  can_be_forced,
  events: [
    {
      request_type: request.type,
      request_subtype: part(request, 'data').absence_type,
      request_id: request._id,
    },
  ],
})
