/** One shift, or one day of a sequence, which offers the same id on several days. */
export type ShiftKind = 'shift' | 'sequence'

export interface SwapItem {
  type: ShiftKind
  _id: string
  /** When it starts and ends. */
  date: Date
  end: Date
}

/** An employee, or the company. */
export interface SwapParty {
  employees_id?: string
  companies_id?: string
}

/** One shift that changes hands; it stands under the name of its kind. */
export interface SwapLeg {
  from?: SwapParty
  to?: SwapParty
  type?: 'free' | 'assign' | 'swap'
  shift?: SwapItem
  sequence?: SwapItem
}
