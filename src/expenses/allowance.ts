import type { RequestData } from '@/core/types'
import { inCents, isNumber } from './money'

/** A place with its money for each day away. */
export interface AllowanceLocation {
  _id?: string
  code?: string
  description?: string
  /** Without accommodation. */
  amount_lunch?: number
  /** With accommodation. */
  amount_overnight?: number
}

export const locationOf = ({ location }: RequestData): AllowanceLocation | undefined =>
  location ? (location as AllowanceLocation) : undefined

/** What an allowance comes to, as it is read: the stored amount, which follows every change, else what is worked out. */
export const shownAllowance = (data: RequestData): string | undefined =>
  (isNumber(data.amount) ? data.amount : allowanceTotal(data))?.toFixed(2)

/** Money for the days away: zero without days, and nothing while it is not known where or what is paid there. */
export function allowanceTotal(data: RequestData): number | undefined {
  const location = locationOf(data)
  if (!location) return undefined
  if (!data.num_days) return 0
  const perDay = data.is_overnight ? location.amount_overnight : location.amount_lunch
  return isNumber(perDay) ? inCents(data.num_days * perDay) : undefined
}
