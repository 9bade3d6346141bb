/*
 * Ties the handling of requests together: who may read them, how they are listed and presented,
 * and what happens around a save. Listing and single reads share mayRead and describeRequest, so
 * both show the same thing to the same person. A save first runs the checks, which refuse by
 * throwing, then takes the workflow step, and last carries an approval over to other records.
 */
import { check_im_their_boss_in_any_level } from '../../src/core/teams.ts'
import type { Team } from '../../src/core/types.ts'
import { companyGroup, managesCompany, myEmployeeIds, type Call } from '../protocol/call.ts'
import { checkForm } from '../forms/checkForm.ts'
import { queryList, readInboxFilter } from '../protocol/listQuery.ts'
import { isOn } from '../protocol/params.ts'
import type { ResourceRules } from '../protocol/rules.ts'
import { idList, type StoredRecord } from '../store.ts'
import { checkClocking } from './clockingRefusals.ts'
import { describeRequest, describedFields } from './describeRequest.ts'
import { applyFlexPayment, checkFlexPayment } from './flexPayments.ts'
import { applySwap, checkSwap } from '../shiftSwaps/swapRules.ts'
import { checkLeave } from './leaveRefusals.ts'
import { takeStep } from './workflow.ts'

export const requestRules: ResourceRules = {
  list(call) {
    const params = isOn(call.params, 'custom_filter') ? readInboxFilter(call.params) : call.params
    const mine = myEmployeeIds(call)
    // Requests are filtered before they are described, which spares looking up people for those
    // that are not sent. Sorting has to come after, because newestFirst reads the startDate that
    // describeRequest works out.
    const requests = call.state.store
      .list('requests')
      .filter((request) => isListed(request, call) && mayRead(request, call, mine))
      .map((request) => describeRequest(request, call, mine))
      .sort(newestFirst)
    return queryList(requests, params)
  },
  mayRead: (request, call) => mayRead(request, call, myEmployeeIds(call)),
  present: (request, call) => describeRequest(request, call, myEmployeeIds(call)),
  derived: describedFields,
  // Returns the record to store. The checks on clockings and leave need force_conflict, so it is
  // taken off only after them.
  beforeSave(request, call, action = 'save', isNew) {
    // Whoever cancels or decides does not have to mend it first.
    if (request.type === 'clocking' && (action === 'save' || action === 'close_employee')) {
      checkClocking(request, call)
    }
    if (request.type === 'form') checkForm(request, call, action)
    // Returns at once for requests that are not leave.
    if (action === 'save') checkLeave(request, call)
    if (request.type === 'flex_payment' && isNew) checkFlexPayment(request, call)
    // The user has answered for this save only.
    const { force_conflict: _, ...answered } = request
    const checked = request.type === 'shift_swap' ? checkSwap(answered, call, action) : answered
    const stored = takeStep(checked, call, action, isNew)
    // True only for the step that brings a request to done. Saving one that is done already does
    // not apply its effects a second time.
    const isApproved = request.status !== 'done' && stored.status === 'done'
    if (request.type === 'flex_payment' && isApproved) applyFlexPayment(stored, call)
    if (request.type === 'shift_swap' && isApproved) applySwap(stored, call)
    return stored
  },
}

function mayRead(request: StoredRecord, call: Call, mine: string[]): boolean {
  // Being named in any of these roles is enough, whatever the company.
  const people = [
    request.employees_id,
    request.related_employees_id,
    request.involved_employees_id,
    request.escalated_employees_id,
  ]
  if (people.flatMap(idList).some((id) => mine.includes(id))) return true
  const companyId = String(request.companies_id)
  // Comes before the test of the company group, so leading the owner's team suffices without it.
  if (request.type === 'clocking' && leadsOwner(request, call, mine)) return true
  if (!companyGroup(call).includes(companyId)) return false
  // Human resources see the clockings of the whole group.
  return (
    managesCompany(call, companyId) || (request.type === 'clocking' && managesCompany(call, call.companyId))
  )
}

/** Clockings are the business of everybody above in the hierarchy, not only of the approver. */
function leadsOwner({ companies_id, employees_id }: StoredRecord, { state }: Call, mine: string[]): boolean {
  // Without a company the teams are undefined. Only the first owner of the clocking is looked at.
  const teams = state.store.find('companies', String(companies_id))?.teams as Team[] | undefined
  return mine.some((id) => check_im_their_boss_in_any_level(id, idList(employees_id)[0], teams))
}

/** The inbox has no place for clockings, which come by the hundred: they are sent when a filter asks for them. */
function isListed(request: StoredRecord, { params }: Call): boolean {
  if (request.status === 'canceled' && !isOn(params, 'include_canceled')) return false
  return request.type !== 'clocking' || params.filter !== undefined
}

function newestFirst(one: StoredRecord, other: StoredRecord): number {
  // The operands are swapped to put the latest first.
  return String(other.startDate).localeCompare(String(one.startDate))
}
