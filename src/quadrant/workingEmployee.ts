import type {
  ContractData,
  QuadrantCompany,
  QuadrantEmployee,
  QuadrantEmployeeInput,
  Team,
  Workplace,
} from './types'
import { records_of, working_copy } from './wallClock'

type Projection = Omit<QuadrantEmployeeInput, 'company' | 'teams' | 'workplace'>

/** What the engine needs of an employee, so that no more than that is copied. */
function project(employee: QuadrantEmployee, calculate_compensated: boolean): Projection {
  return {
    _id: employee._id,
    companies_id: employee.companies_id,
    contract_data: employee.contract_data,
    contract_hours: employee.contract_hours,
    correlation_id: employee.correlation_id,
    nationalId: employee.nationalId,
    email: employee.email,
    firstName: employee.firstName,
    lastName: employee.lastName,
    lastName2: employee.lastName2,
    absences: records_of(employee.absences),
    presences: records_of(employee.presences),
    shifts: records_of(employee.shifts),
    deleted_shifts: records_of(employee.deleted_shifts),
    deleted_sequences: records_of(employee.deleted_sequences),
    sequences: records_of(employee.sequences),
    employment_periods: records_of(employee.employment_periods),
    // Of his many documents only the picture is shown.
    documents: records_of(employee.documents).filter(({ type }) => type === 'profile_picture'),
    gender: employee.gender,
    startClockingFrom: employee.startClockingFrom,
    last_related_employees_id: employee.last_related_employees_id,
    last_involved_employees_id: employee.last_involved_employees_id,
    additional_fields: employee.additional_fields,
    positions: employee.positions,
    locations: employee.locations,
    skills: employee.skills,
    unavailabilities: records_of(employee.unavailabilities),
    incidences: records_of(employee.incidences),
    quadrant_balances: employee.quadrant_balances,
    create_virtual_clocking: employee.create_virtual_clocking,
    workplace_history: records_of(employee.workplace_history),
    ceaseDate: employee.ceaseDate ?? null,
    calculate_compensated,
    ...contract_fields(employee.contract_data),
  }
}

function contract_fields(contract: ContractData | null | undefined) {
  return {
    workplace_id: contract ? contract.workerplace : null,
    working_period_hours: contract ? contract.working_period_hours : null,
    working_period_unit: contract ? contract.working_period_unit : null,
    contract_start_date: contract ? contract.startDate : null,
    contract_code: contract ? contract.contract_code : null,
    rules_cfg_id: contract ? contract.rules_cfg_id : null,
    contract_end_date: contract ? contract.endDate : null,
  }
}

/** Finds what a company says about its employees; built once, since a company has thousands of them. */
export class CompanyDirectory {
  private readonly workplaces = new Map<string, Workplace>()
  private readonly teams = new Map<string, Team[]>()

  constructor(readonly company: QuadrantCompany) {
    for (const workplace of company.workplaces ?? []) {
      const id = String(workplace._id)
      if (!this.workplaces.has(id)) this.workplaces.set(id, workplace)
    }
    for (const team of company.teams ?? []) {
      for (const id of new Set((team.last_involved_employees_id ?? []).map(String))) {
        const teams = this.teams.get(id)
        if (teams) teams.push(team)
        else this.teams.set(id, [team])
      }
    }
  }

  workplace(id: string | null | undefined): Workplace | null {
    return this.workplaces.get(String(id)) ?? null
  }

  teams_of(employee_id: string): Team[] {
    return this.teams.get(String(employee_id)) ?? []
  }
}

export interface EmployeeContext {
  directories: Map<string, CompanyDirectory>
  calculate_compensated: boolean
  /** Requests left out of the account. */
  hidden_requests: Set<string>
  mutate: boolean
}

/** The digests' own copy of an employee, with his company, teams and workplace at hand. */
export function working_employee(
  employee: QuadrantEmployee,
  context: EmployeeContext,
): QuadrantEmployeeInput {
  const copy = working_copy(project(employee, context.calculate_compensated), context.mutate)
  const { hidden_requests } = context
  if (hidden_requests.size > 0) {
    const is_wanted = (item: { request_id?: string }) => !hidden_requests.has(String(item.request_id))
    copy.presences = copy.presences?.filter(is_wanted)
    copy.absences = copy.absences?.filter(is_wanted)
  }
  const directory = context.directories.get(String(copy.companies_id)) ?? NO_COMPANY
  return Object.assign(copy, {
    company: directory.company,
    teams: directory.teams_of(copy._id),
    workplace: directory.workplace(copy.workplace_id),
  })
}

/** An employee of a company that the caller did not pass is accounted by the engine's defaults. */
const NO_COMPANY = new CompanyDirectory({ _id: '', parametrization: {} })
