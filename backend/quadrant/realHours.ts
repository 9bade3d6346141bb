import { wallClockToInstant, zoneOffset } from '../../src/quadrant/time/zones.ts'
import type { QuadrantResult, QuadrantSchedule } from '../../src/quadrant/types.ts'

/**
 * In a week of schedules their own hours travel as real moments. The engine took the clock that the phone shows for the
 * one at the place of work, which is another one for somebody who is away.
 */
export function giveRealHours({ workers }: QuadrantResult, phoneZone: string): void {
  const days = workers.flatMap((worker) => Object.values(worker.days))
  for (const schedule of new Set<QuadrantSchedule>(days.flatMap(({ schedules }) => schedules))) {
    const { tz, start, end } = schedule
    const real = (date: Date) =>
      new Date(wallClockToInstant(date.getTime() + zoneOffset(tz, date.getTime()), phoneZone))
    if (start instanceof Date) schedule.start = real(start)
    if (end instanceof Date) schedule.end = real(end)
  }
}
