/*
 * Lets a form request be closed only while its stored copy, not the record passed in, is pending,
 * and once the answers under its `form_id` exist.
 */
import { Refusal } from '../httpErrors.ts'
import type { Call } from '../protocol/call.ts'
import type { StoredRecord } from '../store.ts'

/** A form is answered once, by whom it asks. */
export function checkForm(request: StoredRecord, call: Call, action: string): void {
  if (action !== 'close') return
  const stored = call.state.store.find('requests', request._id)
  if (stored?.status !== 'pending') throw new Refusal(400, { err: 'already_answered' })
  if (!call.state.store.find('forms', request.form_id)) throw new Refusal(400, { err: 'no_answers' })
}
