import type { EmployeePolicies, PolicyKind, PolicyOrigin, PolicyRecords } from '../types'
import { get_policy } from '../filters'
import { default_vacation_policy } from './kinds'

// Asked for every day of a worker, but worth one line only.
const reported = new WeakSet<EmployeePolicies>()

/**
 * The policy of a kind that is in force on a date, with the level it comes from. It is a copy, because colleagues
 * share the record but may have it from another level.
 */
export function get_policy_with_history<K extends PolicyKind>(
  kind: K,
  policies: EmployeePolicies,
  date: Date,
): PolicyRecords[K] | undefined {
  let policy: PolicyRecords[PolicyKind] | undefined = policies[kind]
  let origin: PolicyOrigin | undefined = policies[`${kind}_origin`]
  const periods = policies.history?.[kind] ?? []
  for (const period of periods) {
    if (period.start <= date) ({ policy, origin } = period)
  }
  if (!policy) {
    if (periods.length === 0) return undefined
    if (!reported.has(policies)) console.warn('policy-histories: no policy found, using default')
    reported.add(policies)
    policy = default_vacation_policy()
  }
  return { ...get_policy(policy, date), [`${kind}_origin`]: origin } as PolicyRecords[K]
}
