/** Two decimals, away from zero where the figure lies exactly between two hundredths. */
export function twoDecimals(days: number): string {
  const text = Math.abs(days).toFixed(2)
  return days < 0 ? `-${text}` : text
}

/**
 * The days that are left, as they are shown: nothing is a plain 0. Whoever can't take half days is told whole ones, rounded
 * up from the half.
 */
export function daysLeft(days: number, allowsHalfDays: boolean): string {
  if (days === 0) return '0'
  return twoDecimals(allowsHalfDays ? days : Math.round(days) + 0)
}
