/** Two decimals, away from zero where the figure lies exactly between two hundredths. */
export function twoDecimals(days: number): string {
  const text = Math.abs(days).toFixed(2)
  return days < 0 ? `-${text}` : text
}

/**
 * The year's balance as it is shown. Without half days it is told in whole ones, rounded up from the half; nothing left
 * is a plain 0.
 */
export function balanceOfYear(days: number, allowsHalfDays: boolean): string {
  if (days === 0) return '0'
  return twoDecimals(allowsHalfDays ? days : Math.round(days) + 0)
}
