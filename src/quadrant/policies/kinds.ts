import type {
  Calendar,
  ContractData,
  PolicyDefaults,
  PolicyKind,
  PolicyRecords,
  QuadrantCompany,
  QuadrantEmployee,
  VacationPolicy,
  Workplace,
} from '../types'
import { findById } from '../filters'

export type PolicyHolder = Pick<
  QuadrantEmployee,
  'contract_data' | 'email' | 'vacation_data' | 'employment_periods' | 'workplace_history'
>

export type CalendarsById = Record<string, Calendar>

interface KindOfPolicy {
  contract_field: keyof ContractData & `${string}_id`
  default_field: keyof PolicyDefaults
  /** The company's default may also stand among its parameters. */
  in_parametrization?: boolean
}

/** In the order in which the histories list them. */
export const KINDS: Record<PolicyKind, KindOfPolicy> = {
  calendar: { contract_field: 'calendar_id', default_field: 'default_calendar_id' },
  contract_data: { contract_field: 'vacation_policies_id', default_field: 'default_contract_id' },
  schedule: { contract_field: 'schedule_id', default_field: 'default_schedule_id' },
  personal_matters: {
    contract_field: 'personal_matters_id',
    default_field: 'default_personal_matters_id',
    in_parametrization: true,
  },
  blocking_clocking: {
    contract_field: 'blocking_clocking_id',
    default_field: 'default_blocking_clocking_id',
    in_parametrization: true,
  },
  approval: { contract_field: 'approval_policy_id', default_field: 'default_approval_policy_id' },
  itinerant_policy: {
    contract_field: 'itinerant_policy_id',
    default_field: 'default_itinerant_policy_id',
    in_parametrization: true,
  },
  clocking_device_policy: {
    contract_field: 'clocking_device_policy_id',
    default_field: 'default_clocking_device_policy_id',
    in_parametrization: true,
  },
}

/** The company's record of a policy. */
export function find_policy<K extends PolicyKind>(
  kind: K,
  id: string | undefined,
  company: QuadrantCompany,
  calendars: CalendarsById | undefined,
): PolicyRecords[K] | undefined {
  if (!id) return undefined
  const tables: { [T in PolicyKind]?: PolicyRecords[T][] } = {
    contract_data: company.vacation_contract_data,
    schedule: company.schedules,
    personal_matters: company.parametrization?.personal_matters,
    blocking_clocking: company.parametrization?.blocking_clocking,
    approval: company.parametrization?.approval_policy,
    itinerant_policy: company.parametrization?.itinerant_policy,
    clocking_device_policy: company.parametrization?.clocking_device_policy,
  }
  if (kind === 'calendar') return calendars?.[id] as PolicyRecords[K] | undefined
  return tables[kind]?.find(findById(id)) as PolicyRecords[K] | undefined
}

export function calendars_by_id(company: QuadrantCompany): CalendarsById | undefined {
  if (!Array.isArray(company.calendars)) return undefined
  return Object.fromEntries(company.calendars.map((calendar) => [String(calendar._id), calendar]))
}

export function find_workplace(company: QuadrantCompany, id: string | undefined): Workplace | undefined {
  return company.workplaces?.find(findById(id))
}

/** Holds for those to whom nobody gave a vacation policy. */
export function default_vacation_policy(): VacationPolicy {
  return {
    days_count: 22,
    is_natural: false,
    spend_before: { day: 1, month: 0 },
    freeDays: ['Saturday', 'Sunday'],
  }
}
