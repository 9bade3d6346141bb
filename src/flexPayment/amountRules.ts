/** A card with the amount of a request, and how far it may go. */
export interface AmountCard {
  status?: string
  min?: number
  max?: number
  amount?: number | string | null
  /** In the form of a new request. */
  isNew?: boolean
  /** One child of several, with an amount of its own. */
  isChild?: boolean
}

/** What the card shows of the amount: the range, the amount as a text, or a field for it. */
export function amountParts({ status, min, max, isNew, isChild }: AmountCard) {
  const isPending = status === 'pending'
  const isFixed = min === max
  return {
    range: !isChild && !isFixed && isPending,
    text: !isChild && (isFixed || (!isPending && !isNew)),
    field: isChild || ((min ?? NaN) < (max ?? NaN) && (isPending || Boolean(isNew))),
  }
}

/** Told, but not refused. */
export const isWrongAmount = ({ status, min, max, amount }: AmountCard): boolean =>
  typeof amount === 'number' && status !== 'done' && (amount < (min ?? NaN) || amount > (max ?? NaN))
