/*
 * Describes the company record that the engine reads: its policies, its schedules and shifts, and
 * the workplaces, teams and projects that belong to it. These are types only, so nothing is
 * checked at run time. The default ids come from one shared shape that the company, its
 * parametrization and each workplace extend, so the same field can be set at several levels.
 */
import type {
  Calendar,
  ClockingDevicePolicy,
  ItinerantPolicy,
  PersonalMattersPolicy,
  Policy,
  RulesCfg,
  VacationPolicy,
} from './policy'
import type { CompanySchedule, EmployeeShift, SequenceTemplate } from './schedule'

/** The policies that hold where the employee's contract names none. */
export interface PolicyDefaults {
  /**
   * Each default is optional at every level that carries it, so a reader has to cope with an id
   * that is set nowhere.
   */
  default_calendar_id?: string
  default_contract_id?: string
  default_schedule_id?: string
  default_personal_matters_id?: string
  default_blocking_clocking_id?: string
  default_approval_policy_id?: string
  default_itinerant_policy_id?: string
  default_clocking_device_policy_id?: string
}

export interface Workplace extends PolicyDefaults {
  _id?: string
  correlation_id?: string
  businessName?: string
  tz?: string
  /**
   * Kept out of the shared defaults because the parametrization has its own name for it,
   * `company_default_rules_id`; code that walks the shared ids does not meet the rules.
   */
  default_rules_id?: string
}

export interface Team {
  _id?: string
  name?: string
  last_involved_employees_id?: string[]
}

export interface CompanyProject {
  _id?: string
  /**
   * Text or number, as in an event's `project`: with strict equality 7 and "7" differ, so bring
   * both to one type before comparing.
   */
  accountProject?: string | number
  description?: string
}

export interface GpsLocation {
  _id?: string
  name?: string
}

export interface Parametrization extends PolicyDefaults {
  company_default_rules_id?: string
  rules_cfg?: RulesCfg[]
  personal_matters?: PersonalMattersPolicy[]
  blocking_clocking?: Policy[]
  approval_policy?: Policy[]
  itinerant_policy?: ItinerantPolicy[]
  clocking_device_policy?: ClockingDevicePolicy[]

  gps_locations?: GpsLocation[]
  /** Times of day between which hours count as day hours. */
  night_hours_cfg?: { startOfDayHours?: Date; startOfNightHours?: Date }
  calculate_compensated?: boolean
  remoting_compensated_by_clocking?: boolean

  /** Minutes of tolerance. */
  schedule_hysteresis?: number
  break_hysteresis?: number
  substract_full_breaks?: boolean
  substract_after_duration?: number
  /** A time of day such as "15:30". */
  substract_after_time?: string
  reconcile_clocking_schedule?: boolean
  reconcile_clocking_schedule_max_hours?: number
  dont_create_virtual_if_unpaid_absence?: boolean
  create_virtual_clocking?: boolean
  create_virtual_clocking_employee?: boolean
  create_virtual_overtime?: { enabled?: boolean; threshold?: number }

  vacationColor?: string
  unpaidLeaveColor?: string
  personalMatterColor?: string
  absenceColor?: string
  sicknessColor?: string
  remotingColor?: string
  custom_vekColor?: string
  unavailabilityColor?: string
  custom_unpaid_leave?: boolean
  custom_unpaid_leave_text?: string
  custom_personal_matter?: boolean
  custom_personal_matter_text?: string
}

/** The fields of a company that the engine reads. */
export interface QuadrantCompany extends PolicyDefaults {
  _id: string
  name?: string
  correlation_id?: string
  /**
   * Named differently from the `tz` of workplaces, schedules and employees, so a generic lookup of
   * `tz` finds nothing here.
   */
  timezone?: string
  parametrization?: Parametrization
  calendars?: Calendar[]
  workplaces?: Workplace[]
  teams?: Team[]
  projects?: CompanyProject[]
  schedules?: CompanySchedule[]
  sequence_templates?: SequenceTemplate[]
  vacation_contract_data?: VacationPolicy[]
  shifts?: EmployeeShift[]
  /**
   * Removed shifts have the same type as current ones and carry no mark of their own; only the
   * list they are in tells them apart.
   */
  deleted_shifts?: EmployeeShift[]
}
