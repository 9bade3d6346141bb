import { getCompany } from './companies'
import { findBy } from './lookup'
import type { Company, Employee, HiddenFlags, PolicyOption } from './types'
import { workplaceOf } from './workplaces'

/** Paid per kilometre where no mileage option applies. */
export const DEFAULT_AMOUNT_PER_KM = 0.19

const listUnder = <Item>(record: Record<string, unknown> | undefined, key: string): Item[] =>
  Array.isArray(record?.[key]) ? (record[key] as Item[]) : []

const withIds = (options: PolicyOption[], ids: string[]): PolicyOption[] =>
  ids.map((id) => findBy(options, '_id', id)).filter((option) => option !== undefined)

/** The option of a kind (such as "mileages") that applies: by contract, workplace, or company. */
export function get_parametrization(
  employee: Employee | undefined,
  company: Company | undefined,
  kind: string,
): PolicyOption | undefined {
  if (!employee || !company) return undefined
  const options = listUnder<PolicyOption>(company.parametrization, kind)
  const named = findBy(options, '_id', employee.contract_data?.[`${kind}_id`])
  if (named) return named

  const defaultField = `default_${kind}_id`
  const ofWorkplace = workplaceOf(employee, company)?.parametrization?.[defaultField]
  const byDefault = ofWorkplace || (options.length > 1 && company.parametrization[defaultField])
  if (byDefault) return findBy(options, '_id', byDefault) ?? options[0]
  return options.length === 1 ? options[0] : undefined
}

/**
 * The same for the newer views, which take no option in place of one that is named and missing: a contract's own
 * choice then means none at all.
 */
export function findEmployeePolicy(
  kind: string,
  employee: Partial<Employee> | undefined,
  company: Partial<Company> | undefined,
): PolicyOption | undefined {
  if (!kind || !employee || !company) return undefined
  const defaultField = `default_${kind}_id`
  const id =
    employee.contract_data?.[`${kind}_id`] ||
    workplaceOf(employee, company)?.parametrization?.[defaultField] ||
    company.parametrization?.[defaultField]
  return findBy(listUnder<PolicyOption>(company.parametrization, kind), '_id', id)
}

/** All options under a key that the employee may choose from. */
export function get_parametrization_array(
  employee: Employee | undefined,
  givenCompany: Company | undefined,
  key: string,
  workplaceKey: string,
): PolicyOption[] | undefined {
  if (!employee) return undefined
  const company = getCompany(employee.companies_id) ?? givenCompany
  const options = listUnder<PolicyOption>(company?.parametrization, key)
  if (!company || !options.length) return undefined

  const own = listUnder<string>(employee.contract_data, key)
  if (own.length) return withIds(options, own)
  const ofWorkplace = workplaceOf(employee, company)?.parametrization?.[workplaceKey]
  return ofWorkplace ? withIds(options, [String(ofWorkplace)]) : options
}

/** The employee's list of overtime types counts before the workplace's, even when nothing is left of it. */
export function get_overtime_types(
  employee: Employee | undefined,
  company: Company | undefined,
): PolicyOption[] | undefined {
  const options = company?.parametrization?.overtimes
  if (!employee || !company || !options?.length) return undefined
  if (employee.overtimes?.length) return withIds(options, employee.overtimes)
  const ofWorkplace = listUnder<string>(workplaceOf(employee, company)?.parametrization, 'overtimes')
  return ofWorkplace.length ? withIds(options, ofWorkplace) : options
}

/** Flags arrive as true, 1 or "1"; which of them hide depends on who asks. */
export const isAbsenceHidden = (
  code: string,
  flags: HiddenFlags | undefined,
  hiding: HiddenFlags[string][] = [true, 1, '1'],
): boolean => hiding.includes(flags?.[`${code}_hidden`] ?? false)

/** The first map there is decides alone: the employee's, the workplace's, the company's. */
export function is_absence_allowed_employee(
  code: string,
  employee: Employee | undefined,
  company: Company | undefined,
): boolean | undefined {
  if (!employee || !company) return undefined
  const flags =
    employee.absences_customization ??
    workplaceOf(employee, company)?.absences_customization ??
    company.parametrization?.absences
  return !isAbsenceHidden(code, flags)
}
