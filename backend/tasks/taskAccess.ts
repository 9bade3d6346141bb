/*
 * Decides who has to do a task and what the caller may do with it. Both exported functions take a
 * call and return a function to be used on many tasks: taskAccess asks taskAssignment whether the
 * caller holds one of the task's roles, and checks separately whether he is in charge of the
 * person concerned. Answers are remembered inside the returned functions, so they should be made
 * anew for each call and not kept while teams or roles change.
 */
import { who_is_my_boss } from '../../src/core/teams.ts'
import type { Team } from '../../src/core/types.ts'
import { managesCompany, myEmployeeIds, type Call } from '../protocol/call.ts'
import { idList, type StoredRecord } from '../store.ts'
import type { RoleRecord } from './functionalRoles.ts'

export interface TaskPermissions {
  edit: boolean
  comment: boolean
  reassign: boolean
  cancel: boolean
  finish: boolean
  reopen: boolean
}

/** Who has to do which task. Lists ask about thousands in a row, so a role is looked up once for each person. */
export function taskAssignment({ state }: Call): (task: StoredRecord, employeeId: string) => boolean {
  const known = new Map<string, boolean>()

  function hasRole(roleId: string, employeeId: string, about: string | undefined, companyId: unknown) {
    const company = state.store.find('companies', companyId)
    const role = (company?.functional_roles as RoleRecord[] | undefined)?.find(({ _id }) => _id === roleId)
    // A role that the task's company does not list is held by nobody.
    if (!role) return false
    // Named holders settle the question; the relative rules below are for roles without such a
    // list.
    if (role.employees_id) return role.employees_id.includes(employeeId)
    if (role.meta_role === 'all_company') return true
    if (role.meta_role === 'employee') return employeeId === about
    const teams = company?.teams as Team[] | undefined
    if (role.meta_role === 'team_leader') return who_is_my_boss(about, teams).includes(employeeId)
    // What remains is team_mate: both must be in the same team, and the person himself is not his
    // own mate. A task about nobody has no mates.
    return Boolean(
      about &&
      about !== employeeId &&
      teams?.some(({ last_involved_employees_id: members = [] }) =>
        [about, employeeId].every((id) => members.includes(id)),
      ),
    )
  }

  return (task, employeeId) =>
    idList(task.functional_roles).some((role) => {
      // Only the first employee counts as the person whom the task is about.
      const [about] = idList(task.employees_id)
      // The company is not in the key, because ids made by roleId already differ from one company
      // to another.
      const key = `${role}/${about}/${employeeId}`
      let answer = known.get(key)
      // The comparison is with undefined because false is an answer too, and would otherwise be
      // worked out each time.
      if (answer === undefined) known.set(key, (answer = hasRole(role, employeeId, about, task.companies_id)))
      return answer
    })
}

/** What the caller may do with a task; nothing at all when it is none of his business. */
export function taskAccess(call: Call): (task: StoredRecord) => TaskPermissions | undefined {
  const mine = myEmployeeIds(call)
  const isAssigned = taskAssignment(call)

  /** By company and person whom the task is about. */
  const charges = new Map<string, boolean>()

  // In charge are those who manage the company and the bosses of the person concerned. The caller
  // may have several employee records, and one of them is enough.
  function isInChargeOf({ companies_id, employees_id }: StoredRecord): boolean {
    const [about] = idList(employees_id)
    const key = `${String(companies_id)}/${about}`
    let answer = charges.get(key)
    if (answer === undefined) {
      const teams = call.state.store.find('companies', companies_id)?.teams as Team[] | undefined
      answer =
        managesCompany(call, companies_id) || who_is_my_boss(about, teams).some((id) => mine.includes(id))
      charges.set(key, answer)
    }
    return answer
  }

  return (task) => {
    const isInCharge = isInChargeOf(task)
    const mustDoIt = mine.some((id) => isAssigned(task, id))
    // Undefined means no access at all, which differs from a record of permissions. Somebody who
    // merely has to do the task may edit, comment and finish it; to reassign, cancel or reopen it
    // he must be in charge.
    if (!isInCharge && !mustDoIt) return undefined
    return {
      edit: true,
      comment: true,
      finish: true,
      reassign: isInCharge,
      cancel: isInCharge,
      reopen: isInCharge,
    }
  }
}
