import { who_is_my_boss } from '../../src/core/teams.ts'
import type { Team } from '../../src/core/types.ts'
import { Refusal } from '../httpErrors.ts'
import type { Call } from '../protocol/call.ts'
import { idList, part, parts, type StoredRecord } from '../store.ts'
import { signatureDocuments } from './signatures.ts'

/** The status in which each step leaves a request; a step that isn't here leaves it as it was. */
const statusAfter: Record<string, string> = {
  close: 'done',
  validate: 'done',
  sign: 'done',
  reject: 'rejected',
  cancel: 'canceled',
  cancel_approved: 'cancel_pending',
  accept_cancellation: 'canceled',
  reject_cancellation: 'done',
  reopen: 'pending',
  change: 'pending',
}

const steps = new Set([...Object.keys(statusAfter), 'save', 'close_employee'])

/** The request after a creation or an update with its workflow step. */
export function takeStep(request: StoredRecord, call: Call, action = 'save', isNew: boolean): StoredRecord {
  if (!steps.has(action)) throw new Refusal(400, { err: 'bad_action', action })
  const now = call.state.now().toISOString()
  const history = parts(request, 'bpm_history')
  const isLogged = isNew || action !== 'save'
  return {
    ...request,
    companies_id: request.companies_id || call.companyId,
    vantrel: request.vantrel ?? isReported(request, call),
    // What was clocked on the spot and is changed afterwards counts as typed by hand.
    subtype: request.type === 'clocking' && action === 'reopen' ? 'manual' : request.subtype,
    related_employees_id: isNew ? decidersOf(request, call) : request.related_employees_id,
    data: isApproval(request, action) ? { ...part(request, 'data'), approved: true } : part(request, 'data'),
    status: nextStatus(request, action),
    documents:
      request.type === 'signature' ? signatureDocuments(request, call, action) : parts(request, 'documents'),
    bpm_history: isLogged
      ? [...history, { ts: now, by: call.account.email, action: { name: isNew ? 'create' : action } }]
      : history,
  }
}

/** Some companies pass their sick-leave reports on, and their people file them in another form. */
const isReported = ({ type }: StoredRecord, { state, companyId }: Call): true | undefined =>
  type === 'sickness' && state.store.find('companies', companyId)?.vantrel_enabled ? true : undefined

/** Whoever files names the approvers; without any it goes to those who lead the owner's team. */
function decidersOf(
  { type, related_employees_id, employees_id }: StoredRecord,
  { state, companyId }: Call,
): string[] {
  // An account number is nobody's business but the administration's.
  if (type === 'account_change') return []
  const named = idList(related_employees_id)
  const company = state.store.find('companies', companyId)
  return named.length ? named : who_is_my_boss(idList(employees_id)[0], company?.teams as Team[] | undefined)
}

function isApproval(request: StoredRecord, action: string): boolean {
  return request.type === 'absence' && (action === 'validate' || action === 'close')
}

function nextStatus(request: StoredRecord, action: string): string {
  // An absence may be approved while its supporting document is still to come.
  if (action === 'validate' && request.type === 'absence') return 'pending'
  // A clocking made on the spot needs nobody's approval, one typed by hand does.
  if (request.type === 'clocking' && (action === 'save' || action === 'close_employee')) {
    return request.subtype === 'auto' ? 'done' : 'pending'
  }
  return statusAfter[action] ?? (typeof request.status === 'string' ? request.status : 'pending')
}
