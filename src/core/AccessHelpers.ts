import {
  has_autoapprove,
  isModuleAllowed,
  isModuleSwitchedOn,
  newerDefaultModules,
  type ModulesOfCompany,
  type ModulesOfEmployee,
} from './accessRules'
import { appStore } from './appStore'
import { ComponentCrudService } from './ComponentCrudService'
import { findBy } from './lookup'
import { isOneOfMine } from './people'
import { im_their_boss_in_any_level } from './teams'
import type { Company, CompanyRole, Employee, Request } from './types'

/** The access questions of the newer views, answered from the shared store. */
const { state, getters } = appStore

export const getCompanyById = (id: string | undefined, companies: Company[] = state.all_companies) =>
  findBy(companies, '_id', id)

export const isModuleAllowedEmployee = (
  name: string | string[],
  employee: ModulesOfEmployee | undefined,
  company: ModulesOfCompany | undefined,
): boolean | undefined => employee && isModuleAllowed(name, employee, company, newerDefaultModules)

export const isClockingModuleEnabled = (): boolean =>
  Boolean(isModuleAllowedEmployee('clocking', state.employee, state.company))

export function hasCompanyRole(role: CompanyRole): boolean {
  const { companies_id, company, companiesAuthz = [] } = state.whoAmI
  const active = companies_id ?? company?._id
  return companiesAuthz.find(({ _id }) => _id === active)?.role === role
}

export function isBossOfAnyone(): boolean {
  if (hasCompanyRole('company') || hasCompanyRole('admin')) return false
  return im_their_boss_in_any_level(state.whoAmI.employees_id, state.company.teams).length > 0
}

/** Whether the user acts for that company, which may be another one than he is in. */
export const actsFor = (company: Company | undefined): boolean =>
  (state.whoAmI.companiesAuthz ?? []).some(
    ({ _id, role }) => _id === company?._id && (role === 'company' || role === 'admin'),
  )

/** Whether he leads somebody there. */
export const leadsIn = (company: Company | undefined): boolean =>
  im_their_boss_in_any_level(state.whoAmI.all_employees_id, company?.teams).length > 0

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
export function isRequestTypeAllowed(kind: string): boolean {
  const { modules } = state.company
  if (!modules || !isModuleSwitchedOn(moduleOfKind[kind] ?? kind, modules, newerDefaultModules)) return false
  return isBossOfAnyone() || hasCompanyRole('company') || hasCompanyRole('admin')
}

/** Whether the user may have requests of that kind himself. */
export const isOwnRequestTypeAllowed = (kind: string): boolean =>
  Boolean(isModuleAllowedEmployee(moduleOfKind[kind] ?? kind, state.employee, state.company))

export const isMine = (request: Request): boolean =>
  Boolean(request.employees_id) && request.employees_id === state.whoAmI.employees_id

export const isMyEmployee = (ids: string | readonly string[]): boolean =>
  isOneOfMine(ids, {
    employeeId: state.employee._id,
    whoAmI: state.whoAmI,
    hasRelatedCompanies: getters.hasRelatedCompanies,
  })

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

/** Whether the request needs nobody's approval; reads its owner's record when it is not given. */
export async function resolveAutoApprove(request: Request, owner?: Employee): Promise<boolean> {
  const { companies_id, employees_id } = request
  if (!companies_id || !employees_id) return false
  const employee = owner ?? (await completeEmployee(employees_id.toString()))
  const company = getCompanyById(companies_id)
  if (!employee || !company) return false
  return has_autoapprove(request, { employee, company, isMine: isMine(request), readRequestSettings: true })
}
