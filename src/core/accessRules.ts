import { rootScope } from './rootScope'
import type { Company, Employee, ModuleSwitches, Request } from './types'
import { workplaceOf } from './workplaces'

/** On where no switch says otherwise. */
export const defaultModules = ['payroll', 'new_employee', 'fired_employee', 'renewal_employee']
export const newerDefaultModules = [...defaultModules, 'account_change']

/** What the rule reads; the shared store holds such parts of records. */
export type ModulesOfEmployee = Pick<Employee, 'modules' | 'contract_data'>
export type ModulesOfCompany = Pick<Company, 'modules' | 'workplaces'>

/**
 * The company's switch settles a module unless it is on; then the employee's own or the workplace's may
 * differ. A list asks whether the company has any of the modules, whatever the employee's switches say.
 */
export function isModuleAllowed(
  name: string | string[],
  employee: ModulesOfEmployee | undefined,
  company: ModulesOfCompany | undefined,
  onByDefault: string[],
): boolean | undefined {
  if (!company) return undefined
  if (Array.isArray(name)) return name.some((one) => isModuleSwitchedOn(one, company.modules, onByDefault))

  if (company.modules && !company.modules[name]) {
    return isModuleSwitchedOn(name, company.modules, onByDefault)
  }
  const workplace = workplaceOf(employee, company)
  return (
    employee?.modules?.[name] ??
    workplace?.modules?.[name] ??
    company.modules?.[name] ??
    onByDefault.includes(name)
  )
}

export const isModuleSwitchedOn = (
  name: string,
  switches: ModuleSwitches | undefined,
  onByDefault: string[],
) => switches?.[name] ?? onByDefault.includes(name)

/** The rule as the classic screens ask it. */
export const isModuleAllowedEmployee = (
  name: string | string[],
  employee: ModulesOfEmployee | undefined,
  company: ModulesOfCompany | undefined = rootScope.company,
): boolean | undefined => isModuleAllowed(name, employee, company, defaultModules)

/** The same for the newer views, where a change of account is on by default. */
export const isModuleAllowedInNewerViews = (
  name: string | string[],
  employee: ModulesOfEmployee | undefined,
  company: ModulesOfCompany | undefined,
): boolean | undefined => employee && isModuleAllowed(name, employee, company, newerDefaultModules)

export interface AutoApproveContext {
  /** The request's owner. */
  employee: Employee | undefined
  company: Company | undefined
  isMine: boolean
  /** Only the newer views know the company's settings for a whole kind of request. */
  readRequestSettings?: boolean
}

/** Whether the request needs nobody's approval. */
export function has_autoapprove(
  request: Request,
  { employee, company, isMine, readRequestSettings = false }: AutoApproveContext,
): boolean {
  const { type, subtype, data } = request
  const kind = type === 'expense' && subtype && subtype !== 'ticket' ? subtype : type
  const settings = company?.parametrization
  if (readRequestSettings && settings?.requests_customization?.[kind]?.autoapprove) return true

  const absenceKey = kind === 'absence' ? data?.absence_type : kind
  if (absenceKey && settings?.absences_customization?.[absenceKey]?.autoapprove) return true

  if (!isMine || !Array.isArray(employee?.autoapprove)) return false
  return employee.autoapprove.some(({ name, enabled }) => name === kind && enabled)
}
