import type { QuadrantCompany, Team, Workplace } from './company'
import type { AbsenceEntry, EmployeeUnavailability, Incidence, Presence } from './event'
import type { PolicyKind } from './policy'
import type { EmployeeShift, ShiftSequence } from './schedule'

/** An assignment that held from `start` to `end`; a missing bound leaves it open. */
export interface DatedAssignment {
  start?: Date
  end?: Date
  _id?: string
}

/** Hours by contract. */
export interface ContractHoursKinds {
  regular?: number
  additional?: number
  extra?: number
}

export interface ContractHours {
  day?: ContractHoursKinds
  week?: ContractHoursKinds
  year?: ContractHoursKinds
}

/** Entry of a list in which each entry holds until the next one takes over. */
export interface DatedEntry {
  /** Last instant of validity. */
  until?: Date
}

export interface ContractHoursEntry extends DatedEntry {
  contract_hours?: ContractHours
}

export interface PositionsEntry extends DatedEntry {
  positions?: string[]
}

export interface LocationsEntry extends DatedEntry {
  locations?: string[]
}

export interface SkillsEntry extends DatedEntry {
  skills?: string[]
}

export interface ContractData {
  workerplace?: string
  working_period_hours?: number
  working_period_unit?: string
  startDate?: Date
  endDate?: Date
  contract_code?: string
  category?: string
  rules_cfg_id?: string
  rules_id?: string
  calendar_id?: string
  vacation_policies_id?: string
  schedule_id?: string
  personal_matters_id?: string
  blocking_clocking_id?: string
  approval_policy_id?: string
  itinerant_policy_id?: string
  clocking_device_policy_id?: string
  history?: { [K in PolicyKind]?: DatedAssignment[] }
}

export interface EmploymentPeriod {
  startDate?: Date
  endDate?: Date | string | null
}

export interface EmployeeDocument {
  type?: string
}

/** The fields of an employee that the engine takes over from the record it is given. */
export interface QuadrantEmployee {
  _id: string
  companies_id: string
  contract_data?: ContractData | null
  contract_hours?: ContractHoursEntry[]
  correlation_id?: string
  nationalId?: string
  email?: string
  firstName?: string
  lastName?: string
  lastName2?: string
  absences?: AbsenceEntry[]
  presences?: Presence[]
  shifts?: EmployeeShift[]
  deleted_shifts?: EmployeeShift[]
  sequences?: ShiftSequence[]
  deleted_sequences?: ShiftSequence[]
  employment_periods?: EmploymentPeriod[]
  documents?: EmployeeDocument[]
  gender?: string
  startClockingFrom?: Date
  last_related_employees_id?: string[]
  last_involved_employees_id?: string[]
  additional_fields?: unknown
  positions?: PositionsEntry[]
  locations?: LocationsEntry[]
  skills?: SkillsEntry[]
  unavailabilities?: EmployeeUnavailability[]
  incidences?: Incidence[]
  /** By the day key of a year's first day: what was carried out of that year. */
  quadrant_balances?: Record<string, { measured_overtime_hours?: number }>
  create_virtual_clocking?: boolean
  workplace_history?: DatedAssignment[]
  ceaseDate?: Date | null
  vacation_data?: unknown
}

/** One employee as the digests see him. */
export interface QuadrantEmployeeInput extends Omit<QuadrantEmployee, 'vacation_data'> {
  workplace_id?: string | null
  working_period_hours?: number | null
  working_period_unit?: string | null
  contract_start_date?: Date | null
  contract_code?: string | null
  rules_cfg_id?: string | null
  contract_end_date?: Date | null
  /** Some absences count as worked time, because a company of the call wants it so. */
  calculate_compensated?: boolean
  company: QuadrantCompany
  teams: Team[]
  workplace: Workplace | null
}
