/** An amount as its field shows it, with cents where it has any; nothing for an amount that the field leaves alone. */
export function amountText(amount: number | null | undefined): string | undefined {
  if (!amount) return undefined
  return Number.isInteger(amount) ? String(amount) : amount.toFixed(2)
}

/**
 * At a pause the amount as it is stored takes the place of what was typed: "12," becomes "12", "1.234" becomes "1.23".
 * Whoever goes on with ",56" means 1,234.56 all the same. Any other change counts as it stands.
 */
export function goOnTyping(typed: string, shown: string, edited: string): string {
  const end = Math.min(typed.length, shown.length)
  const [before, after] = [shown.slice(0, end), shown.slice(end)]
  const isAdded = edited.length > shown.length && edited.startsWith(before) && edited.endsWith(after)
  return isAdded ? typed + edited.slice(end, edited.length - after.length) : edited
}
