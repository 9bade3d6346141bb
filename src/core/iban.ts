/** How long an account number is; the others have what the standard allows at all. */
const lengths: Record<string, number | undefined> = {
  ...{ AD: 24, AT: 20, BE: 16, BG: 22, CH: 21, CY: 28, CZ: 24, DE: 22, DK: 18, EE: 20, ES: 24, FI: 18 },
  ...{ FR: 27, GB: 22, GR: 27, HR: 21, HU: 28, IE: 22, IS: 26, IT: 27, LI: 21, LT: 20, LU: 20, LV: 21 },
  ...{ MC: 27, MT: 31, NL: 18, NO: 15, PL: 28, PT: 25, RO: 24, SE: 24, SI: 19, SK: 24, SM: 27 },
}

/** As it is stored: in capitals, without the blanks of its printed form. */
export const storedIban = (typed: string): string => typed.replace(/\s/g, '').toUpperCase()

/** Whether its two check digits fit the rest, so that a slip of the finger sends nobody's salary elsewhere. */
export function isIban(account: string): boolean {
  if (!/^[A-Z]{2}\d{2}[A-Z\d]{11,30}$/.test(account)) return false
  if (account.length !== (lengths[account.slice(0, 2)] ?? account.length)) return false
  const turned = account.slice(4) + account.slice(0, 4)
  const digits = turned.replace(/[A-Z]/g, (letter) => String(letter.charCodeAt(0) - 55))
  return BigInt(digits) % 97n === 1n
}
