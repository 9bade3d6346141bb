/** Hours split by time of day and kind of day. Records share details, so a change makes a new one. */
export interface HoursDetail {
  readonly total_hours: number
  readonly day_hours: number
  readonly night_hours: number
  readonly day_festive: number
  readonly night_festive: number
  /** Breaks that may be taken at any time belong to no category. */
  readonly unassigned_hours?: number
}
