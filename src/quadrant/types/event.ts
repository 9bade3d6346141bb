import type { HoursDetail } from './hours'

/** Anything with a beginning and, once it is over, an end. */
export interface TimedItem {
  start?: Date
  end?: Date
}

/** A date as stored: a text stays one when it could not be read as a date. */
export type StoredDate = Date | string

export interface LocationMatch {
  _id?: string
  name?: string
}

/** A request, clocking, incidence or unavailability, completed with what a list of events shows. */
export interface QuadrantEvent extends TimedItem {
  _id?: string
  request_id?: string
  type?: string
  event_type?: string
  request_type?: string
  request_subtype?: string
  subtype?: string
  status?: string
  startDate?: StoredDate
  endDate?: StoredDate
  stopDate?: StoredDate
  /** Set on requests for some hours of a day. */
  startTime?: StoredDate
  endTime?: StoredDate
  start_time?: Date
  end_time?: Date
  start_tz?: Date
  end_tz?: Date
  /** What `start` and `end` were before the item was cut to the window. */
  old_start?: Date
  old_end?: Date
  is_open?: boolean
  tz?: { timezone?: string }

  employees_id?: string
  companies_id?: string
  employee_full_name?: string
  title?: string
  description?: string
  color?: string

  project?: string | number | null
  location?: string
  position?: string
  skills?: string[]
  code?: string
  location_match_in?: LocationMatch
  location_match_out?: LocationMatch

  compensated?: boolean
  fraction?: { numerator: number; denominator: number }
  extra_hours_detail?: HoursDetail
  non_effective_time_clocking_hours?: number
  effective_time_clocking_hours?: number
  effective_time_clocking_hours_date?: Date
  manual?: boolean
  /** Made by the engine, not by anybody: a proposed clocking or overtime. */
  virtual?: boolean
  simulated?: boolean
  hideNavigation?: boolean
  day?: {
    worked_hours: number
    scheduled_hours: number
    worked_hours_detail: HoursDetail
    scheduled_hours_detail: HoursDetail
  }
}

/** A leave, remote-work or overtime request. */
export interface AbsenceEntry extends QuadrantEvent {
  /** The vacation counts working days even where the contract counts natural ones. */
  treatAsLaboral?: boolean
}

/** A clocking. */
export interface Presence extends QuadrantEvent {
  /** Not clocked out yet. */
  open?: boolean
  /** Nobody clocked out for a whole day. */
  closing_error?: boolean
  clocking_reason?: string
  /** None of the clocked time counts as worked. */
  non_effective_time_clocking?: boolean
  virtually_confirmed?: boolean
}

export interface Incidence extends QuadrantEvent {
  date?: Date
}

export interface UnavailabilityRule {
  /** By the Spanish initial of the weekday: D, L, M, X, J, V, S. */
  repeatDays?: Record<string, boolean>
  start_time?: Date
  end_time?: Date
  dont_work_festives?: boolean
  dont_work_working_day?: boolean
}

export interface EmployeeUnavailability extends QuadrantEvent {
  unavailabilities?: UnavailabilityRule
}

export interface QuadrantWarning {
  type: string
  minutes?: number
  timestamp?: Date
  /** Whose clock `timestamp` comes from. */
  ts_type?: 'client' | 'server'
  schedule_id?: string
  clockable_break?: ClockableBreak
  /** The schedule that a conflict concerns. */
  sid?: string
  _id?: string
  date?: string
  employee_full_name?: string
}

export interface ClockedBreak {
  start: Date
  end: Date
  ongoing?: boolean
}

/** A break with a window in which it may be taken; `start` to `flex_end` is the widest span. */
export interface ClockableBreak {
  start: Date
  end: Date
  flex_start: Date
  flex_end: Date
  duration: number
  clocked_breaks?: ClockedBreak[]
  clocked_duration?: number
}
