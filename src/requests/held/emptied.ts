import { snapshotOf } from '@/core/dates'
import { breaksTaxes } from '@/expenses/taxLines'
import type { Request, RequestData } from '@/core/types'
import { endsBeforeItBegins, hasInvalidSpan } from '../rules/daysOrHours'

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
  }
  // Of a nursery check each child has an amount.
  data.holders?.forEach((holder, index) => {
    const amount = stored.holders?.[index]?.amount
    if (isEmptied(holder.amount) && amount) holder.amount = amount
  })
}

/** Kinds whose days or hours are changed one end after the other. Others may have an end that nobody sees. */
const spans = new Set(['remoting', 'absence', 'overtime'])

const hasUnfinishedSpan = (request: Request): boolean =>
  request.type === 'custom_vek'
    ? hasInvalidSpan(request.data ?? {})
    : spans.has(request.type) && endsBeforeItBegins(request)

/** Whether the days or hours of a stored request have ceased to be in order by what was typed since. */
export function breaksSpan(request: Request): boolean {
  const stored = request._original as Request | undefined
  return Boolean(stored && hasUnfinishedSpan(request) && !hasUnfinishedSpan(stored))
}

/** The same for what is sent, with tax lines, days and hours that are still being changed. */
export function withoutUnfinished(sent: Request): void {
  restoreEmptied(sent)
  const stored = sent._original as Request | undefined
  const { data } = sent
  if (!data || !stored?.data) return
  const putBack = (...names: (keyof RequestData)[]) => {
    for (const name of names) {
      if (stored.data![name] === undefined) delete data[name]
      else data[name] = snapshotOf(stored.data![name])
    }
  }
  if (breaksTaxes(sent)) putBack('amount', 'tax_lines')
  if (breaksSpan(sent)) {
    putBack('startDate', 'endDate', 'startTime', 'endTime')
    sent.remotingType = stored.remotingType
  }
}
