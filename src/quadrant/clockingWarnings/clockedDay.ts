import type { QuadrantEvent, QuadrantSchedule, QuadrantWarning } from '../types'

/** A day whose clockings are compared with its schedules. */
export interface ClockedDay {
  date: Date
  now: Date
  schedules: readonly QuadrantSchedule[]
  clockings: QuadrantEvent[]
  /** Minutes by which a clocking may differ from its schedule, and a break from its times. */
  schedule_tolerance: number
  break_tolerance: number
  /** Notes a difference; each kind is told once a day. */
  tell: (type: string, about?: Omit<QuadrantWarning, 'type'>) => void
}
