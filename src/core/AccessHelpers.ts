import {
  has_autoapprove,
  isModuleAllowedEmployee,
  isModuleAllowedInNewerViews,
  isModuleSwitchedOn,
  newerDefaultModules,
} from './accessRules'
import { appStore } from './appStore'
import { companiesInReach, getCompany } from './companies'
import { ComponentCrudService } from './ComponentCrudService'
import { getEmployeeFromId, isItMe, ownRecordIn } from './people'
import { rootScope } from './rootScope'
import { check_im_their_boss_in_any_level, im_their_boss_in_any_level } from './teams'
import type { Company, CompanyRole, Employee, Request } from './types'

/** What may be asked about the user, in the company and to others. Whether something is his own, `isItMe` says. */
const { state } = appStore

export const isClockingModuleEnabled = (): boolean =>
  Boolean(isModuleAllowedEmployee('clocking', rootScope.employee))

export function hasCompanyRole(role: CompanyRole): boolean {
  const { companies_id, company, companiesAuthz = [] } = state.whoAmI
  const active = companies_id ?? company?._id
  return companiesAuthz.find(({ _id }) => _id === active)?.role === role
}

/** Whether the user leads somebody, and doesn't see everybody as the company does. */
export function isBossOfAnyone(): boolean {
  if (hasCompanyRole('company') || hasCompanyRole('admin')) return false
  return companiesInReach().some(leadsIn)
}

/** Whether the user acts for that company, which may be another one than he is in. */
export const actsFor = (company: Company | undefined): boolean =>
  (state.whoAmI.companiesAuthz ?? []).some(
    ({ _id, role }) => _id === company?._id && (role === 'company' || role === 'admin'),
  )

/** Whether he leads somebody there. */
export function leadsIn(company: Company | undefined): boolean {
  const { employees_id, all_employees_id = [] } = state.whoAmI
  return im_their_boss_in_any_level([employees_id ?? [], all_employees_id].flat(), company?.teams).length > 0
}

/** A user of the company who has no employee record. */
function isExternal(): boolean {
  if (rootScope.employee?._id) return false
  const roles = rootScope.whoAmI?.companiesAuthz ?? []
  return roles.some(({ _id, role }) => _id === rootScope.company?._id && role === 'company')
}

/** The same questions under the names by which the clocking screens ask them. */
export const KindOfEmployeeService = {
  isItMe,
  isTeamLeaderOf: (employeeId: string): boolean =>
    check_im_their_boss_in_any_level(rootScope.employee?._id, employeeId, rootScope.company?.teams),
  isAdmin: (): boolean => Boolean(rootScope.employee?.is_rrhh) || isExternal(),
  isExternal,
}

/** Kinds of request that belong to a module of another name. */
const moduleOfKind: Record<string, string | undefined> = {
  survey: 'surveys',
  test: 'surveys',
  evaluation: 'surveys',
  ticket: 'expense',
  shift_confirmation: 'shift_swap',
  massive_vacation: 'vacation',
  massive_signature: 'signature',
  massive_certified_delivery: 'certified_delivery',
}

/** Whether the user may handle requests of that kind from other people. */
export const isRequestTypeAllowed = (kind: string): boolean =>
  companiesInReach().some((company) => {
    const { modules } = company
    if (!modules || !isModuleSwitchedOn(moduleOfKind[kind] ?? kind, modules, newerDefaultModules))
      return false
    return leadsIn(company) || actsFor(company)
  })

/** Whether the user may have requests of that kind himself. */
export const isOwnRequestTypeAllowed = (kind: string): boolean =>
  companiesInReach().some((company) =>
    isModuleAllowedInNewerViews(moduleOfKind[kind] ?? kind, ownRecordIn(company._id), company),
  )

/** Rows of a list ask for the same owner at once; one call serves them all. */
const pendingEmployees = new Map<string, Promise<Employee | undefined>>()

/** The whole record; nothing when it cannot be read. */
export function completeEmployee(id: string): Promise<Employee | undefined> {
  let pending = pendingEmployees.get(id)
  if (!pending) {
    pending = new ComponentCrudService<Employee>('employees')
      .detail(id)
      .catch(() => void console.log('error getting complete employee from id', id))
      .finally(() => pendingEmployees.delete(id))
    pendingEmployees.set(id, pending)
  }
  return pending
}

/** Whether the request needs nobody's approval, as the classic screens see it. */
export const hasAutoApprove = (request: Request): boolean =>
  has_autoapprove(request, {
    employee: getEmployeeFromId(request.employees_id?.toString()),
    company: getCompany(request.companies_id),
    isMine: isItMe(request.employees_id),
  })

/** The same in the newer views, which know more settings; reads its owner's record when the session has none. */
export async function resolveAutoApprove(request: Request): Promise<boolean> {
  const { companies_id, employees_id } = request
  const company = getCompany(companies_id)
  if (!companies_id || !employees_id || !company) return false
  const id = employees_id.toString()
  const employee = getEmployeeFromId(id) ?? (await completeEmployee(id))
  if (!employee) return false
  return has_autoapprove(request, {
    employee,
    company,
    isMine: isItMe(employees_id),
    readRequestSettings: true,
  })
}
