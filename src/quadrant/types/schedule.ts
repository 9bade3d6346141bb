import type { HoursDetail } from './hours'
import type { ClockableBreak, ClockedBreak, QuadrantEvent, TimedItem } from './event'

export interface ScheduleBreak {
  /** Times of day; a break without a start may be taken at any time. */
  start?: Date
  end?: Date
  /** Minutes. */
  duration?: number
  omit_break?: boolean
  add_break?: boolean
  ignore_break?: boolean
}

/** Minutes taken off a day's worked hours once they reach a limit. */
export interface SubstractRule {
  amount?: number
  limit?: { hours?: number; minutes?: number }
  excess_discount?: boolean
}

/** The working hours of one day, as times of day. */
export interface DayDescriptor extends TimedItem {
  _id?: string
  flex_start?: Date
  flex_end?: Date
  breaks?: ScheduleBreak[]
  code?: string
  color?: string
  workable?: boolean
  hasBreaks?: boolean
  substract_rule?: SubstractRule
}

/** Valid for some days of the year, by its own dates or by a list of periods. */
export interface TemporalDescriptor extends TimedItem {
  periods?: TimedItem[]
  /** Its dates are meant for their year only. */
  non_periodic?: boolean
}

export interface ScheduleDescriptor extends TemporalDescriptor {
  _id?: string
  fullYearDescriptor?: boolean
  deleteDate?: Date | string | null
  /** From Sunday to Saturday. */
  days?: DayDescriptor[]
  color?: string
  omit_breaks?: boolean
}

export interface CompanySchedule extends TimedItem {
  _id?: string
  name?: string
  descriptors?: ScheduleDescriptor[]
  total_flex?: boolean
  tz?: string
  color?: string
  /** Being on call: it is listed, but its hours are not work. */
  availability?: boolean
  omit_breaks?: boolean
  preassigned_shift?: boolean
  massive_id?: string
  percentage_reduction?: number
}

export interface SequenceTemplate {
  _id?: string
  name?: string
  days?: DayDescriptor[]
  availability?: boolean
  omit_breaks?: boolean
  tz?: string
  color?: string
  overwrite?: boolean
  dont_work_freedays?: boolean
  dont_work_festives?: boolean
}

export interface ShiftSequence extends TimedItem {
  _id?: string
  original_start?: Date
  original_end?: Date
  /** The cycle; its first day falls on `start`. */
  days?: DayDescriptor[]
  schedule_id?: string
  use_template?: boolean
  name?: string
  tz?: string
  color?: string
  personalize_color?: boolean
  omit_breaks?: boolean
  availability?: boolean
  overwrite?: boolean
  /** Made by the engine for a gap between two employments. */
  virtual?: boolean
  work_freedays?: boolean | number
  work_festives?: boolean | number
  dont_work_freedays?: boolean
  dont_work_festives?: boolean
  percentage_reduction?: number
  project?: string
  location?: string
  position?: string
  skills?: string[]
  show_sequence_with_absence?: boolean
  preassigned_shift?: boolean
  massive_id?: string
  draft?: boolean
}

export interface EmployeeShift extends DayDescriptor {
  companies_id?: string
  name?: string
  description?: string
  tz?: string
  draft?: boolean
  availability?: boolean
  position?: string
  location?: string
  skills?: string[]
  project?: string
  omit_breaks?: boolean
  dont_work_freedays?: boolean
  dont_work_festives?: boolean
  overwrite?: boolean
  /** The sequence whose days this shift takes away. */
  negates_sequence?: string
  /** Its hours are overtime. */
  extra_hours_shift?: boolean
  confirmation_status?: string
  confirmations?: unknown
  massive_id?: string
  swap_id?: string
  magic_id?: string
  old_start?: Date
  old_end?: Date
}

/** What somebody is planned to work on one day, whatever it comes from. */
export interface QuadrantSchedule extends TimedItem {
  _id?: string
  type: 'schedule' | 'shift' | 'sequence'
  name?: string
  flex_start?: Date
  flex_end?: Date
  day?: DayDescriptor
  code?: string
  date?: Date
  tz?: string
  color?: string
  availability?: boolean
  omit_breaks?: boolean
  descriptor?: ScheduleDescriptor
  schedule?: CompanySchedule
  sequence?: ShiftSequence
  total_flex?: boolean
  percentage_reduction?: number
  day_number?: number
  position?: string
  location?: string
  skills?: string[]
  project?: string
  draft?: boolean
  preassigned_shift?: boolean
  show_sequence_with_absence?: boolean
  massive_id?: string
  magic_id?: string
  swap_id?: string
  extra_hours_shift?: boolean
  confirmation_status?: string
  confirmations?: unknown
  /** Of a shift that nobody holds. */
  hours?: HoursDetail

  schedule_started?: boolean
  schedule_finished?: boolean
  flex_schedule_started?: boolean
  flex_schedule_finished?: boolean
  on_duty?: boolean
  flex_on_duty?: boolean

  merged_day?: { start?: Date; end?: Date; flex_start?: Date; flex_end?: Date }
  started?: boolean
  break_duration?: number
  omit_break_duration?: number
  scheduled_duration?: number
  clockable_breaks?: ClockableBreak[]
  clockings?: QuadrantEvent[]
  clocked_breaks?: ClockedBreak[]
  clocked_duration?: number
}
