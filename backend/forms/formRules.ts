/*
 * Decides who may read and save form answers, and when a template shows its solutions. Answers
 * carry no rights of their own: each check goes through `request_id` to the request they belong
 * to.
 */
import { Refusal } from '../httpErrors.ts'
import type { Call } from '../protocol/call.ts'
import { managesCompany, myEmployeeIds } from '../protocol/call.ts'
import { text } from '../protocol/params.ts'
import type { ResourceRules } from '../protocol/rules.ts'
import { queryList } from '../protocol/listQuery.ts'
import { requestRules } from '../requests/requestRules.ts'
import type { StoredRecord } from '../store.ts'

const requestOf = ({ request_id }: StoredRecord, { state }: Call) => state.store.find('requests', request_id)

/**
 * Answers whose request is gone can be read by nobody.
 */
function mayReadAnswers(form: StoredRecord, call: Call): boolean {
  const request = requestOf(form, call)
  return Boolean(request && requestRules.mayRead?.(request, call))
}

/** Answers belong to one request, and only whom it asks gives them, while it is open. */
export const formRules: ResourceRules = {
  list: (call) =>
    queryList(
      call.state.store.list('forms').filter((form) => mayReadAnswers(form, call)),
      call.params,
    ),
  mayRead: mayReadAnswers,
  // An unknown request is refused like somebody else's, and before the status is looked at, so
  // outsiders do not learn whether it was answered.
  beforeSave(form, call) {
    const request = requestOf(form, call)
    if (!request || !myEmployeeIds(call).includes(String(request.employees_id))) {
      throw new Refusal(403, { err: 'forbidden' })
    }
    if (request.status !== 'pending') throw new Refusal(400, { err: 'already_answered' })
    return form
  },
}

/** The right answers of a test are told together with those that were given. */
export const formTemplateRules: ResourceRules = {
  mayWrite: (template, call) => managesCompany(call, template.companies_id),
  // The solutions are left out unless `request_id` names a request that is done; a pending or
  // canceled one gets the questions alone.
  present(template, call) {
    const request = call.state.store.find('requests', text(call.params, 'request_id'))
    if (request?.status === 'done') return template
    const { answers: _, ...questions } = template
    return questions
  },
}
