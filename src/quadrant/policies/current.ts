/*
 * Settles which policy of each kind, and which set of rules, applies to an employee now, and from
 * which level it comes. An id is chosen first, from the contract, the workplace or the company,
 * and only then looked up in the company's records. An id without a record therefore leaves the
 * policy undefined instead of trying the next level; only the vacation policy has a built-in
 * default. The histories are worked out from the same inputs and travel with the result.
 */
import type { EmployeePolicies, PolicyKind, PolicyOrigin, QuadrantCompany, RulesCfg } from '../types'
import { findById } from '../filters'
import { calculate_policy_histories } from './history'
import {
  calendars_by_id,
  default_vacation_policy,
  find_policy,
  find_workplace,
  KINDS,
  type CalendarsById,
  type PolicyHolder,
} from './kinds'

/**
 * Without an id the origin is still 'company', the last level asked.
 */
interface Choice {
  id?: string
  origin: PolicyOrigin
}

/** The employee's own choice holds before his workplace's, and that before the company's. */
function choose(employee?: string, workplace?: string, company?: string): Choice {
  if (employee) return { id: employee, origin: 'employee' }
  if (workplace) return { id: workplace, origin: 'workplace' }
  return { id: company, origin: 'company' }
}

/** Which policy of each kind applies to the employee now. */
export function calculate_policies(
  employee: PolicyHolder | null | undefined,
  company: QuadrantCompany,
  calendars: CalendarsById | undefined = calendars_by_id(company),
  overrides?: { vacation_data?: string },
): EmployeePolicies {
  const contract = employee?.contract_data
  // This is the workplace of the contract as it stands; the workplace history counts only in the
  // histories.
  const workplace = find_workplace(company, contract?.workerplace)
  // Passing undefined as the choice brings in the usual one, which is how the vacation policy is
  // resolved when no override is given.
  const policy_of = <K extends PolicyKind>(kind: K, choice = chosen(kind)) => ({
    id: choice.id,
    origin: choice.origin,
    policy: find_policy(kind, choice.id, company, calendars),
  })
  function chosen(kind: PolicyKind): Choice {
    const { contract_field, default_field, in_parametrization } = KINDS[kind]
    const fallback = in_parametrization ? company.parametrization?.[default_field] : undefined
    // A default on the company itself goes before one among its parameters, which is read only for
    // the kinds marked for it.
    return choose(contract?.[contract_field], workplace?.[default_field], company[default_field] || fallback)
  }
  function vacation_override(id: string): Choice {
    // The workplace is compared first, so an id that is the default of both counts as the
    // workplace's. An id that is neither's default counts as the employee's.
    if (id === workplace?.default_contract_id) return { id, origin: 'workplace' }
    return { id, origin: id === company.default_contract_id ? 'company' : 'employee' }
  }

  const calendar = policy_of('calendar')
  // Only a missing id is reported, and the calculation goes on. An id whose calendar is not found
  // passes silently.
  if (!calendar.id) console.error('Error no calendar for ', employee?.email)
  const override = overrides?.vacation_data
  const vacation = policy_of('contract_data', override ? vacation_override(override) : undefined)
  const schedule = policy_of('schedule')
  const personal_matters = policy_of('personal_matters')
  const approval = policy_of('approval')
  const blocking_clocking = policy_of('blocking_clocking')
  const itinerant_policy = policy_of('itinerant_policy')
  const clocking_device_policy = policy_of('clocking_device_policy')

  return {
    vacation_data: employee?.vacation_data ?? null,
    calendar: calendar.policy,
    calendar_origin: calendar.origin,
    contract_data: vacation.policy ?? default_vacation_policy(),
    contract_data_origin: vacation.origin,
    schedule: schedule.policy,
    schedule_origin: schedule.origin,
    personal_matters_origin: personal_matters.origin,
    personal_matters: personal_matters.policy,
    approval: approval.policy,
    approval_origin: approval.origin,
    blocking_clocking_origin: blocking_clocking.origin,
    blocking_clocking: blocking_clocking.policy,
    itinerant_policy: itinerant_policy.policy,
    itinerant_policy_origin: itinerant_policy.origin,
    clocking_device_policy: clocking_device_policy.policy,
    clocking_device_policy_origin: clocking_device_policy.origin,
    tz: workplace?.tz,
    history: calculate_policy_histories(employee, company, calendars),
  }
}

/** The rules that apply to the employee; a copy, since others share the entry but not where it comes from. */
export function calculate_rules_cfg(
  employee: PolicyHolder | null | undefined,
  company: QuadrantCompany,
): RulesCfg {
  const contract = employee?.contract_data
  const { id, origin } = choose(
    contract?.rules_id,
    find_workplace(company, contract?.workerplace)?.default_rules_id,
    company.parametrization?.company_default_rules_id,
  )
  if (!id) return {}
  // If no entry has the id, the spread adds nothing and the result holds the origin alone.
  return { ...company.parametrization?.rules_cfg?.find(findById(id)), rules_id_origin: origin }
}
