import { pick } from '../ids.ts'

/** A national id whose letter is right, so that the app's validators accept it. */
export function nationalId(name: string): string {
  const number = 10_000_000 + pick(`${name}:dni`, 80_000_000)
  return `${number}${'TRWAGMYFPDXBNJZSQVHLCKE'[number % 23]}`
}

/** A social security number of Madrid with its two control digits. */
export function socialSecurityNumber(name: string): string {
  const affiliation = `28${10_000_000 + pick(`${name}:ss`, 89_000_000)}`
  return affiliation + String(Number(affiliation) % 97).padStart(2, '0')
}

/** A Spanish IBAN with its check digits; the account belongs to no real bank. */
export function iban(name: string): string {
  const account = `0000${String(pick(`${name}:iban`, 1_000_000_000)).padStart(16, '0')}`
  // "ES00" behind the account, its letters as numbers, gives the check digits.
  const remainder = BigInt(`${account}142800`) % 97n
  return `ES${String(98n - remainder).padStart(2, '0')}${account}`
}
