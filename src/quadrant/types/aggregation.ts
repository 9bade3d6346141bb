import type { ContractHours, LocationsEntry } from './employee'
import type { QuadrantEvent, QuadrantWarning } from './event'
import type { HoursDetail } from './hours'
import type { QuadrantSchedule } from './schedule'

/** Counters of hours with a twin that ends in "_detail". */
export type HoursCounter =
  | 'worked_hours'
  | 'worked_hours_reconcile_breaks'
  | 'extra_hours'
  | 'absence_hours'
  | 'compensated_hours'
  | 'scheduled_hours'
  | 'inactive_scheduled_hours'
  | 'full_scheduled_hours'
  | 'unpaid_leave_hours'
  | 'personal_matter_hours'
  | 'remoting_hours'
  | 'custom_vek_hours'
  | 'omit_break_hours'
  | 'add_break_hours'

export type PlainCounter =
  | 'measured_overtime_hours'
  | 'non_effective_hours'
  | 'unavailabilities_hours'
  | 'international_clocking_count'
  | 'virtual_clocking_count'
  | 'after_time_regular_clocking_count'
  | 'absence_count'
  | 'compensated_count'
  | 'scheduled_regular_count'
  | 'scheduled_freestive_count'
  | 'sickness_regular_count'
  | 'sickness_freestive_count'
  | 'full_scheduled_count'
  | 'full_scheduled_days_count'
  | 'vacations_count'
  | 'sickness_count'
  | 'unpaid_leave_count'
  | 'covid_count'
  | 'personal_matter_count'
  | 'remoting_count'
  | 'custom_vek_count'
  | 'clocking_count'
  | 'free_count'
  | 'festive_count'
  | 'not_clocked_out'
  | 'end_contract'
  | 'start_contract'
  | 'closing_error'
  | 'unavailabilities_count'

export type AbsenceSubtype =
  | 'wedding'
  | 'birth'
  | 'family_admission'
  | 'family_death'
  | 'family_surgery'
  | 'family_accident'
  | 'moving_from_home'
  | 'test'
  | 'public_duty'
  | 'unpaid_leave'
  | 'personal_matter'
  | 'union'
  | 'business_trip'
  | 'training'
  | 'strike'
  | 'others'
  | 'medical_specialist'
  | 'company_absence'
  | 'compensation_bank_holiday'
  | 'local_bank_holiday'
  | 'covid19'

export type SicknessSubtype =
  | 'common_sickness'
  | 'accident_outside_work'
  | 'accident_at_work'
  | 'professional_sickness'
  | 'high_risk_pregnancy'
  | 'maternity_leave'
  | 'paternity_leave'

/** Any counter, also one that is made when it is first counted (`training_hours`, `vacation_regular_count`…). */
export type CounterName = HoursCounter | PlainCounter | `${string}_hours` | `${string}_count`
export type DetailName = `${HoursCounter}_detail` | `${string}_hours_detail`

export interface QuadrantTask {
  _id?: string
  duration_hours: number
}

export interface QuadrantDayFlags {
  fractional_vacation: boolean
  vacation: boolean
  sickness: boolean
  unpaid_leave: boolean
  personal_matter: boolean
  partial_personal_matter: boolean
  partial_unpaid_leave: boolean
  absence: boolean
  compensated: boolean
  partial_absence: boolean
  partial_compensated: boolean
  free: boolean
  festive: boolean
  clocked_in: boolean
  clocked_out: boolean
  extra_hours: boolean
  remoting: boolean
  partial_remoting: boolean
  custom_vek: boolean
  partial_custom_vek: boolean
  scheduled: boolean
  availability: boolean
  new_employee: boolean
  fire_employee: boolean
  closing_error: boolean
  /** Present only when true. */
  unavailable?: boolean
}

export type AggregationMap = Record<string, QuadrantAggregation>

/** Everything counted for a day, a period, a worker, a project… */
export interface QuadrantAggregation
  extends
    Record<HoursCounter | PlainCounter | `${SicknessSubtype}_count`, number>,
    Record<`${AbsenceSubtype}_count` | `${AbsenceSubtype}_hours`, number>,
    Record<`${HoursCounter}_detail` | `${AbsenceSubtype}_hours_detail`, HoursDetail> {
  key?: string
  label?: string
  _id?: string
  employees_id?: string

  tasks: readonly QuadrantTask[]
  events: readonly QuadrantEvent[]
  schedules: readonly QuadrantSchedule[]
  inactive_schedules: readonly QuadrantSchedule[]
  deleted_schedules: readonly QuadrantSchedule[]
  warnings: readonly QuadrantWarning[]
  schedule_codes: Readonly<Record<string, number>>
  reductions: Readonly<Record<string, number>>
  contract_hours: Readonly<ContractHours>

  days?: AggregationMap
  period?: AggregationMap
  projects?: AggregationMap
  /** On a worker these are the locations assigned to him, until hours are counted by location. */
  locations?: AggregationMap | LocationsEntry[]

  /** What each schedule contributed to a worker's day, by schedule and detail. */
  schedule_detail?: Record<string, Record<string, HoursDetail>>
  flags?: QuadrantDayFlags
  /** The day lies outside the employment. */
  no_contract?: boolean
  free?: boolean
  /** The holiday's title. */
  festive?: string
  is_today?: boolean
  on_duty?: boolean
  duty_started?: Date

  /** Counted on first use, and left out of sums. */
  measured_overtime_hours_detail?: HoursDetail
  unavailabilities_hours_detail?: HoursDetail
  /** Clocked by a worker on this day, and not worked because nobody had planned it. */
  unplanned_hours?: number
  all_break_hours?: number
  all_break_hours_detail?: HoursDetail
  extra_no_extra_scheduled_hours?: number
  extra_no_extra_scheduled_hours_detail?: HoursDetail
  net_full_scheduled_hours?: number
  original_measured_overtime_hours?: number

  /** What sums have brought into the lists above, by identity. */
  tasks_map?: Record<string, QuadrantTask>
  events_map?: Record<string, QuadrantEvent>
  warnings_map?: Record<string, QuadrantWarning>
  schedules_map?: Record<string, QuadrantSchedule>
  inactive_schedules_map?: Record<string, QuadrantSchedule>
  deleted_schedules_map?: Record<string, QuadrantSchedule>
}

export interface NoWorkersDay {
  key?: string
  schedules: QuadrantSchedule[]
  deleted_schedules?: QuadrantSchedule[]
  omit_break_hours: number
  scheduled_hours: number
  schedule_codes: Record<string, number>
  scheduled_hours_detail: HoursDetail
}

/** The shifts of a company that nobody holds. */
export interface NoWorkersAggregation extends NoWorkersDay {
  companies_id?: string
  days?: Record<string, NoWorkersDay>
}
