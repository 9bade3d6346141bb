type Kind = 'text' | 'number' | 'count' | 'date'
type RuleSet = Readonly<Record<string, Kind>>

const ticket = { currency: 'text', amount: 'number', expense_type: 'text', startDate: 'date' } as const

/** What the data of a request must hold before it may be sent. */
export const validators = {
  expense_ticket: ticket,
  expense_ticket_certified: { ...ticket, invoice_id: 'text', merchant_id: 'text' },
  expense_mileage: { mileage: 'count', startDate: 'date' },
} as const satisfies Record<string, RuleSet>

const isOfKind: Record<Kind, (value: unknown) => boolean> = {
  text: (value) => typeof value === 'string' && value.trim() !== '',
  /** A credit note is less than nothing. */
  number: Number.isFinite,
  count: (value) => Number.isFinite(value) && Number(value) >= 0,
  date: (value) => value instanceof Date && !Number.isNaN(value.getTime()),
}

/** The fields that are missing or of another kind; nothing when all is well. */
export function failingFields<Rules extends RuleSet>(
  data: Record<string, unknown> | undefined,
  rules: Rules,
): { [Field in keyof Rules]?: true } | undefined {
  const failing = Object.entries(rules).filter(([field, kind]) => !isOfKind[kind](data?.[field]))
  return failing.length
    ? (Object.fromEntries(failing.map(([field]) => [field, true])) as { [Field in keyof Rules]?: true })
    : undefined
}
