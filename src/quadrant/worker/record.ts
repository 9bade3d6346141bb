import { create_aggregation_template } from '../aggregation'
import { calculate_policies, calculate_rules_cfg } from '../policies'
import type { Calendar, QuadrantEmployeeInput, QuadrantWorker } from '../types'
import type { EmploymentWindow } from './window'

/** The worker with everything known of him before his days are counted. */
export function create_worker(
  employee: QuadrantEmployeeInput,
  { window, contract_start }: EmploymentWindow,
  resolved_calendars: Record<string, Calendar>,
): QuadrantWorker {
  const { company, workplace } = employee
  const policies = calculate_policies(employee, company, resolved_calendars)
  const category = employee.contract_data?.category
  return Object.assign(create_aggregation_template(), {
    _id: employee._id,
    email: employee.email,
    correlation_id: employee.correlation_id,
    nationalId: employee.nationalId,
    employee_full_name: full_name(employee),
    profile_doc: employee.documents?.find((document) => document.type === 'profile_picture'),
    gender: employee.gender,
    teams: employee.teams,
    positions: employee.positions,
    locations: employee.locations,
    unavailabilities: employee.unavailabilities,
    ...(workplace && {
      workplace: {
        _id: workplace._id,
        correlation_id: workplace.correlation_id,
        name: workplace.businessName,
      },
    }),
    workplace_id: employee.workplace_id,
    working_period_hours: employee.working_period_hours,
    working_period_unit: employee.working_period_unit,
    companies_id: employee.companies_id,
    companies_correlation_id: company.correlation_id,
    companies_name: company.name,
    contract_start_date: contract_start ?? employee.contract_start_date,
    contract_code: employee.contract_code,
    startClockingFrom: employee.startClockingFrom,
    contract_end_date: employee.contract_end_date,
    ceaseDate: employee.ceaseDate,
    ...(category && { category }),
    ...(employee.additional_fields ? { additional_fields: employee.additional_fields } : undefined),
    ...(employee.create_virtual_clocking && { create_virtual_clocking: true }),
    rules_cfg: calculate_rules_cfg(employee, company),
    calendar_n_contract: policies,
    contract_data: policies.contract_data,
    personal_matters: policies.personal_matters ?? null,
    blocking_clocking: policies.blocking_clocking ?? null,
    tz: policies.tz || 'Europe/Madrid',
    quadrant_balances: employee.quadrant_balances,
    workplace_history: employee.workplace_history,
    min_date: window.$gte,
    max_date: window.$lte,
    days: {},
  })
}

const full_name = ({ firstName, lastName, lastName2 }: QuadrantEmployeeInput) =>
  [firstName, lastName, lastName2]
    .map((part) => part ?? '')
    .join(' ')
    .trim()
