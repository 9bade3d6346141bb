import { toUTC } from '@/core/dates'
import { LambdaQuadrantService } from '@/core/LambdaQuadrantService'
import { rootScope } from '@/core/rootScope'
import type { QuadrantFilter, QuadrantWorker } from '@/quadrant/types'
import { clockingSettings } from '../clockingSettings'

type Window = Pick<QuadrantFilter, 'dates' | 'group_by'>

export const asksBackend = (): boolean => Boolean(clockingSettings().mobile_quadrant_backend)

/** The signed-in employee's time account, by the backend where the company says so, else worked out here. */
export async function ownAccount(window: Window): Promise<QuadrantWorker | undefined> {
  const { employee, fixedMobileDatesEmp, fixedMobileDatesComp, public_calendars } = rootScope
  if (!employee?._id) return undefined
  if (asksBackend()) {
    // It counts by the clock on the wall, wherever the phone is.
    const dates = { $gte: toUTC(window.dates.$gte), $lte: toUTC(window.dates.$lte) }
    const people = { _force_filter: true, [employee._id]: false }
    const { workers } = await LambdaQuadrantService.get({ ...window, dates, front_mode: true, people })
    return workers[0]
  }
  const { build_quadrant } = await import('@/quadrant')
  // The engine itself refuses to work without a company or the holidays.
  return build_quadrant(fixedMobileDatesEmp, fixedMobileDatesComp!, window, public_calendars!).workers[0]
}
