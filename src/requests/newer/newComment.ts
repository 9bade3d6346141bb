import { appStore } from '@/core/appStore'
import { toUTC } from '@/core/dates'
import type { RequestComment } from '@/core/types'

/** A comment as the newer views store it; a user of the company itself has only his e-mail address. */
export function newComment(message: string): RequestComment {
  const { _id, firstName, lastName, lastName2 } = appStore.state.employee
  return {
    message,
    date: toUTC(new Date()),
    user: appStore.state.email,
    ...(_id && {
      employee_id: _id,
      firstName,
      ...(lastName && { lastName }),
      ...(lastName2 && { lastName2 }),
    }),
  }
}
