import { snapshotOf } from '@/core/dates'
import type { Request, RequestData } from '@/core/types'

/** What somebody says yes or no to. */
const askedFor: (keyof RequestData)[] = [
  'startDate',
  'endDate',
  'startTime',
  'endTime',
  'stopDate',
  'amount',
  'mileage',
  'num_days',
]

const asked = ({ status, data }: Request) =>
  JSON.stringify([status, ...askedFor.map((field) => snapshotOf(data?.[field]) ?? null)])

/** Whether another person has decided meanwhile, or its owner has changed what he asks for. */
export const isOvertaken = (now: Request, seen: Request): boolean => asked(now) !== asked(seen)
