import type { CompanySchedule } from './schedule'

export interface BankingHoliday {
  start: Date | string
  end?: Date | string
  allDay?: boolean
  title?: string
  /** The calendar that the holiday comes from. */
  source?: string
  /** On the day before or after the window; only there while the engine runs. */
  frontier?: boolean
}

export interface CalendarYear {
  year: number
  bankingHolidays: BankingHoliday[]
}

export interface Calendar {
  _id?: string
  name?: string
  /** The name of the calendar whose holidays this one inherits. */
  parent?: string
  /** Calendars of the same company whose holidays this one takes in. */
  companyCalendars?: string[]
  isCompanyCalendar?: boolean
  years?: CalendarYear[]
  resolved?: boolean
  all_banking_holidays?: BankingHoliday[]
}

export type PolicyOrigin = 'employee' | 'workplace' | 'company'

export type PolicyKind =
  | 'calendar'
  | 'contract_data'
  | 'schedule'
  | 'personal_matters'
  | 'blocking_clocking'
  | 'approval'
  | 'itinerant_policy'
  | 'clocking_device_policy'

/** What any policy may carry. */
export interface Policy {
  _id?: string
  name?: string
  description?: string
  observations?: string
  /** Replacements of this policy, each in force from a year on. */
  override?: (Policy & { year?: Date })[]
  period_from_contract?: boolean
  not_natural_year?: boolean
  not_natural_date?: Date
}

/** How many days of vacation, and which days count. */
export interface VacationPolicy extends Policy {
  days_count?: number
  /** Every calendar day counts, not only the working ones. */
  is_natural?: boolean
  spend_before?: { day: number; month: number }
  /** English names of the weekdays without work. */
  freeDays?: string[]
  count_festive_as_banking_holiday?: boolean
  count_banking_holiday_as_festive?: boolean
  contract_data_origin?: PolicyOrigin
}

export interface PersonalMattersPolicy extends Policy {
  fractionable?: boolean
  years?: { year?: Date | string; personal_matters?: { hours?: number }[] }[]
}

export interface ItinerantPolicy extends Policy {
  enabled?: boolean
}

export interface ClockingDevicePolicy extends Policy {
  mobile_disabled?: boolean
}

/** The record of each kind of policy. */
export interface PolicyRecords {
  calendar: Calendar
  contract_data: VacationPolicy
  schedule: CompanySchedule
  personal_matters: PersonalMattersPolicy
  blocking_clocking: Policy
  approval: Policy
  itinerant_policy: ItinerantPolicy
  clocking_device_policy: ClockingDevicePolicy
}

export interface PolicyPeriod<K extends PolicyKind = PolicyKind> {
  start: Date
  end: Date
  policy?: PolicyRecords[K]
  policy_id?: string
  origin?: PolicyOrigin
}

export type PolicyHistory = { [K in PolicyKind]?: PolicyPeriod<K>[] }

/** Which policy of each kind applies to an employee, and which level of the company says so. */
export type EmployeePolicies = { [K in PolicyKind]?: PolicyRecords[K] } & {
  [K in PolicyKind as `${K}_origin`]: PolicyOrigin
} & {
  vacation_data?: unknown
  contract_data: VacationPolicy
  tz?: string
  history: PolicyHistory
}

export interface RulesCfg {
  _id?: string
  rules_id_origin?: PolicyOrigin
}
