/** An amount as its field shows it, with cents where it has any; nothing for an amount that the field leaves alone. */
export function amountText(amount: number | null | undefined): string | undefined {
  if (!amount) return undefined
  return Number.isInteger(amount) ? String(amount) : amount.toFixed(2)
}

/**
 * "12," was shown as 12 while the user paused; the 5 typed next belongs behind the comma and must not make 125 of it.
 */
export function withDroppedEnd(typed: string, shown: string, droppedEnd: string): string {
  const added = typed.startsWith(shown) ? typed.slice(shown.length) : ''
  return /^[.,]0*$/.test(droppedEnd) && /^\d/.test(added) ? shown + droppedEnd + added : typed
}
