import { snapshotOf } from '@/core/dates'
import { allowanceTotal } from '@/expenses/allowance'
import { breaksTaxes } from '@/expenses/taxLines'
import type { Request, RequestData } from '@/core/types'
import { isBetweenTimes, spanFields } from '../rules/daysOrHours'

/** What a stored request cannot do without, each with what is worked out from it. */
const needed: Record<string, (keyof RequestData)[]> = {
  startDate: [],
  startTime: [],
  endTime: [],
  num_days: ['amount'],
  mileage: ['amount', 'amount_per_km'],
  amount: ['tax_lines'],
}

/** A value that the way of counting has no use for is taken out of the record; an emptied field leaves nothing in it. */
const isEmptied = (value: unknown) => value === null || value === '' || Number.isNaN(value)
/** Nobody drives or travels less than nothing; an amount may be a credit note. */
const isImpossible = (field: string, value: unknown) =>
  (field === 'num_days' || field === 'mileage') && Number(value) < 0

/** Gives back what a field held before it was emptied and left. */
export function restoreEmptied({ data, _original }: Request): void {
  const stored = (_original as Request | undefined)?.data
  if (!data || !stored) return
  for (const [field, derived] of Object.entries(needed)) {
    if (!(isEmptied(data[field]) || isImpossible(field, data[field])) || (stored[field] ?? '') === '')
      continue
    for (const name of [field, ...derived]) data[name] = snapshotOf(stored[name])
    // The place or the accommodation may have been changed, too.
    const total = allowanceTotal(data)
    if (field === 'num_days' && total !== allowanceTotal(stored)) data.amount = total ?? stored.amount
  }
  // Of a nursery check each child has an amount.
  data.holders?.forEach((holder, index) => {
    const amount = stored.holders?.[index]?.amount
    if (isEmptied(holder.amount) && amount) holder.amount = amount
  })
}

/** What may be sent while the user is still at it: his last stored amount, days and hours in place of unfinished ones. */
export function withoutUnfinished(sent: Request): void {
  restoreEmptied(sent)
  const stored = (sent._original as Request | undefined)?.data
  const { data } = sent
  if (!data || !stored) return
  if (breaksTaxes(sent)) Object.assign(data, { amount: stored.amount, tax_lines: stored.tax_lines })
  // Start and end of a clocking are corrected one after the other, too.
  const { startDate, stopDate } = data
  if (sent.type === 'clocking' && startDate && stopDate && (stopDate as Date) < startDate)
    Object.assign(data, { startDate: stored.startDate, stopDate: stored.stopDate })
  if (isBetweenTimes(sent)) {
    for (const field of spanFields) data[field] = stored[field]
    sent.remotingType = (sent._original as Request).remotingType
  }
}
