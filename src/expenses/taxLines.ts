import type { Request, RequestData, TaxLine } from '@/core/types'
import { inCents, isNumber } from './money'

type Ticket = Pick<RequestData, 'amount' | 'tax_lines'>

/** What an emptied field counts as: the classic screens take it for zero, the newer views for a missing value. */
export interface TaxReading {
  emptyIsZero?: boolean
}

function read(value: number | null | undefined, { emptyIsZero }: TaxReading): number | undefined {
  if (isNumber(value)) return value
  return emptyIsZero && value !== undefined ? 0 : undefined
}

/**
 * Works out what a line leaves open: of a single line the base and the tax, from the amount; of one among several the
 * tax, from its base. False when something is missing for it.
 */
export function calculateTaxes(
  { amount, tax_lines: lines }: Ticket,
  line = lines?.[0],
  reading: TaxReading = {},
): boolean {
  if (!lines || !line) return false
  if (lines.length > 1) {
    const base = read(line.tax_base, reading)
    const rate = read(line.tax_rate, reading)
    if (base === undefined || rate === undefined) return false
    line.tax_amount = inCents(base * (rate / 100))
    return true
  }
  if (!isNumber(amount) || !isNumber(line.tax_rate)) {
    delete line.tax_base
    delete line.tax_amount
    return false
  }
  line.tax_base = inCents(amount / (1 + line.tax_rate / 100))
  line.tax_amount = inCents(amount - line.tax_base)
  return true
}

/** A machine reads amounts with halves of a cent at times, and rounds them up. */
const inCentsUp = (amount: number) => Math.round(amount * 100) / 100

/** The taxes of a ticket that a machine has read. Several lines are taken as they stand on the receipt. */
export function splitScannedAmount(ticket: Ticket): void {
  const { amount, tax_lines: lines } = ticket
  if (lines?.length === 0 && isNumber(amount)) lines.push({ tax_rate: 21 })
  const [line] = lines ?? []
  if (lines?.length !== 1 || line.tax_rate === undefined) return
  const total = Number(amount ?? 0)
  line.tax_base = inCentsUp(total / (1 + (line.tax_rate || 0) / 100))
  line.tax_amount = inCentsUp(total - line.tax_base)
}

/** A ticket can only be sent when its lines add up to its amount; one unfinished line is enough to fail. */
export function taxesMatchTotal({ amount, tax_lines = [] }: Ticket, reading: TaxReading = {}): boolean {
  const sum = tax_lines.reduce(
    (total, { tax_amount, tax_base }) =>
      total + (read(tax_amount, reading) ?? NaN) + (read(tax_base, reading) ?? NaN),
    0,
  )
  return inCents(sum) === amount
}

/** Whether the lines of a stored ticket have ceased to add up to its amount by what was typed since. */
export function breaksTaxes(ticket: Pick<Request, 'data' | '_original'> | undefined): boolean {
  const { data, _original } = ticket ?? {}
  const stored = (_original as Request | undefined)?.data
  if (!data?.tax_lines?.length || !stored) return false
  const figures = ({ amount, tax_lines }: Ticket) => JSON.stringify([amount, tax_lines])
  return figures(data) !== figures(stored) && !taxesMatchTotal(data, { emptyIsZero: true })
}

/** Whether every line says enough. The rate of a single line has to be more than zero. */
export function checkTaxLinesFilled({ tax_lines = [] }: Ticket, reading: TaxReading = {}): boolean {
  if (tax_lines.length === 1) return Boolean(tax_lines[0].tax_rate)
  return tax_lines.every((line) =>
    [line.tax_rate, line.tax_base, line.tax_amount].every((value) => read(value, reading) !== undefined),
  )
}

/** With a second line the first one's base is no longer derived from the amount: it has to be entered. */
export function addNewTaxLine({ tax_lines: lines }: Ticket): void {
  if (lines?.length === 1) {
    delete lines[0].tax_base
    delete lines[0].tax_amount
  }
  lines?.push({})
}

/** The base and the tax of a line that is left alone follow from the amount again. */
export function removeTaxLine(ticket: Ticket, index: number): void {
  ticket.tax_lines?.splice(index, 1)
  if (ticket.tax_lines?.length === 1) calculateTaxes(ticket)
}

/** The usual single rate, for a ticket that has come without any. */
export function startTaxLines(ticket: Ticket): void {
  ticket.tax_lines = [{ tax_rate: 21 }]
  calculateTaxes(ticket)
}

/** What a line shows in place of a value that is missing or zero. */
export const taxText = (value: TaxLine['tax_base']): number | string => value || '-'
