import type { CheckedText } from './spanishIds'

/** The last two digits of a social security number, reckoned from the ten before them. */
function calculateDC(digits: string): string {
  const counted = digits[2] === '0' ? digits.slice(0, 2) + digits.slice(3) : digits
  return String(Number(counted) % 97).padStart(2, '0')
}

/** The affiliation number of the Spanish social security. No number at all is fine. */
export function isValidNSS(text: string | null | undefined): boolean {
  const number = text?.trim()
  return !number || (/^\d{12}$/.test(number) && number.slice(10) === calculateDC(number.slice(0, 10)))
}

const isProvince = (code: string) => Number(code) >= 1 && Number(code) <= 52
const sumOfDigits = (digits: string) => [...digits].reduce((sum, digit) => sum + Number(digit), 0)

/** The colleges take 9 from a sum of two digits; where that gives no digit, they add up until there is one. */
function controlOfCollege(sum: number): number {
  if (sum <= 9) return sum
  const added = sumOfDigits(String(sum))
  return added >= 9 ? added - 9 : added
}

/** A physician's number: the province of the college, in the long form that of the first registration before it. */
export function validateCollegiateNumber(value: string): boolean {
  if (!/^(\d{2})?\d{8}$/.test(value)) return false
  const number = value.slice(-8)
  if (!isProvince(value.slice(0, 2)) || !isProvince(number.slice(0, 2))) return false

  return Number(number[7]) === controlOfCollege(sumOfDigits(number.slice(0, 7)))
}

/** Only fields that must be filled are checked, and an empty one is left to the form's own rule. */
const checkWhereRequired = (isRight: (value: string) => boolean) =>
  function check(text: string, isRequired = false): CheckedText {
    const isValid = !isRequired || !text.trim() || isRight(text)
    return { isValid, value: isValid && text ? text : undefined }
  }

export const socialSecurityNumberValidator = checkWhereRequired(isValidNSS)
export const collegiateNumberValidator = checkWhereRequired(validateCollegiateNumber)
