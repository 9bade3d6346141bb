/*
 * Defines what a caller asks for and what comes back: a filter with dates, exclusions and grouping
 * goes in, and a result with totals, workers and days comes out. Workers, days, periods and totals
 * all build on the same aggregation type, so a counter added there appears at every level. The
 * window type adds the neighbouring days that a worker's account needs beyond the dates asked for.
 */
import type { AggregationMap, QuadrantAggregation, NoWorkersAggregation } from './aggregation'
import type { Team } from './company'
import type { ContractHours, EmployeeDocument, PositionsEntry, QuadrantEmployee } from './employee'
import type { EmployeeUnavailability, QuadrantEvent, QuadrantWarning } from './event'
import type { EmployeePolicies, PersonalMattersPolicy, Policy, RulesCfg, VacationPolicy } from './policy'

/** Says of each id whether it is left out (true) or taken in (false); "_none" stands for "has none". */
export type EntityMap = Record<string, boolean>

/**
 * Each name is also a key of the filter that holds an entity map, so a value of this type can
 * index the filter directly; rename both together.
 */
export type FilterEntity = 'locations' | 'positions' | 'projects' | 'skills' | 'codes'

export type GroupTime = 'day' | PeriodTime
export type PeriodTime = 'week' | 'month' | 'quarter' | 'year'
export type GroupDimension = 'employees' | 'projects' | 'teams' | 'workplaces' | 'locations'

export interface QuadrantFilter {
  /**
   * Both bounds belong to the range, as with the query operators they are named after.
   */
  dates: { $gte: Date; $lte: Date }
  /** Kinds that are left out of the account. */
  types?: Record<string, boolean>
  /** Requests that are left out. */
  objects?: string[]
  group_by?: { time?: GroupTime; dimension?: GroupDimension }
  transform_mode?: string
  omit_start_clocking_from?: boolean
  /** Types of warnings that are not raised. */
  alerts?: Record<string, boolean>
  /**
   * True excludes: `{ a: true, b: false }` leaves out a and takes in b. An id without an entry
   * reads as undefined, which is falsy like false, so a plain truth test cannot tell "taken in"
   * from "not mentioned".
   */
  companies?: EntityMap
  workplaces?: EntityMap
  teams?: EntityMap
  people?: EntityMap
  locations?: EntityMap
  positions?: EntityMap
  projects?: EntityMap
  skills?: EntityMap
  codes?: EntityMap
  hide_all_data_when_filtering?: boolean
  front_mode?: boolean
  hidden_projects?: string[]
  hidden_locations?: string[]
}

/** A worker's days, with one frontier day on each side for what crosses midnight. */
export interface DigestWindow {
  $gte: Date
  $lte: Date
  /**
   * For a window from the 10th to the 12th the frontier days are the 9th and the 13th; a shift
   * from 22:00 on the 9th to 06:00 on the 10th is then seen whole. Each key names its day as text,
   * so moving a bound means renewing its key.
   */
  frontier_gte: Date
  frontier_lte: Date
  frontier_gte_key: string
  frontier_lte_key: string
}

export interface QuadrantWorker extends QuadrantAggregation {
  /**
   * Required here although optional in the aggregation, as `days` is too: a worker cannot be built
   * without them.
   */
  _id: string
  email?: string
  correlation_id?: string
  nationalId?: string
  employee_full_name: string
  profile_doc?: EmployeeDocument
  gender?: string
  teams: Team[]
  positions?: PositionsEntry[]
  unavailabilities?: EmployeeUnavailability[]
  workplace?: { _id?: string; correlation_id?: string; name?: string }
  workplace_id?: string | null
  working_period_hours?: number | null
  working_period_unit?: string | null
  companies_id: string
  companies_correlation_id?: string
  companies_name?: string
  contract_start_date?: Date | null
  contract_code?: string | null
  startClockingFrom?: Date
  contract_end_date?: Date | null
  ceaseDate?: Date | null
  category?: string
  additional_fields?: unknown
  create_virtual_clocking?: boolean
  rules_cfg: RulesCfg
  calendar_n_contract: EmployeePolicies
  contract_data: VacationPolicy
  personal_matters?: PersonalMattersPolicy | null
  blocking_clocking?: Policy | null
  /**
   * Never missing, unlike the `tz` of the policies, so whoever builds a worker has to settle on a
   * zone first.
   */
  tz: string
  quadrant_balances?: QuadrantEmployee['quadrant_balances']
  workplace_history?: QuadrantEmployee['workplace_history']
  min_date: Date
  max_date: Date
  full_contract_hours?: ContractHours[]
  days: AggregationMap
}

export interface QuadrantResult {
  totals: QuadrantAggregation & { worker_count?: number }
  quadrant_filter: QuadrantFilter
  workers: QuadrantWorker[]
  days: AggregationMap
  totals_days_count?: number
  no_workers?: NoWorkersAggregation[]
  projects?: AggregationMap
  locations?: AggregationMap
  period?: AggregationMap
  dimension?: AggregationMap
  /**
   * An array holds its own order, whereas an object lists integer-like keys first, whatever order
   * they were added in.
   */
  dimension_array?: QuadrantAggregation[]
  /** In replies of the backend, whose aggregations hold keys into these maps. */
  ref_map?: {
    events: Record<string, QuadrantEvent>
    warnings: Record<string, QuadrantWarning>
    schedules: Record<string, unknown>
  }
  prev_month_needed?: boolean
  prev_year_needed?: boolean
}
