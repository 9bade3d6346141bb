/** What a text field finds out about its text. */
export interface CheckedText {
  isValid: boolean
  /** What the record gets. */
  value: string | undefined
}

const idLetters = 'TRWAGMYFPDXBNJZSQVHLCKE'
const companyLetters = 'JABCDEFGHI'

const hasIdLetter = (digits: string, letter: string) => idLetters[Number(digits) % 23] === letter

function companyControl(digits: string): number {
  const total = [...digits].map(Number).reduce((sum, digit, index) => {
    if (index % 2) return sum + digit
    return sum + (digit > 4 ? 2 * digit - 9 : 2 * digit)
  }, 0)
  return (10 - (total % 10)) % 10
}

export const $vatEsValidators = {
  /** The tax id of a company. Its kind decides whether the control is a digit, a letter, or either of them. */
  validCIF(value?: string | null): boolean {
    const parts = /^(?:[ABEH](\d{7})(\d)|[KPQS](\d{7})([A-J])|[CDFGJLMNRUVW](\d{7})([\dA-J]))$/
      .exec(value?.toUpperCase() ?? '')
      ?.slice(1)
      .filter(Boolean)
    if (!parts) return false
    const control = companyControl(parts[0])
    return parts[1] === String(control) || parts[1] === companyLetters[control]
  },

  /** The number of a national identity card. */
  validDNI(value?: string | null): boolean {
    const [, digits, letter] = /^(\d+)(.)$/.exec(value?.toUpperCase() ?? '') ?? []
    return digits !== undefined && hasIdLetter(digits, letter)
  },

  /** The identity number of a foreigner. */
  validNIE(value?: string | null): boolean {
    const [, kind, digits, letter] = /^([XYZ])(\d{7})([A-Z])$/.exec(value?.toUpperCase() ?? '') ?? []
    return kind !== undefined && hasIdLetter('XYZ'.indexOf(kind) + digits, letter)
  },
}

/** Of a citizen or a foreigner. Some of the foreigners' numbers are written with one more zero. */
export function isValidSpanishId(value?: string | null): boolean {
  const { validDNI, validNIE } = $vatEsValidators
  return validDNI(value) || validNIE(value?.replace(/^([XYZ])0(?=\d{7}[A-Z]$)/i, '$1'))
}

/** The identity document of a person. What has the length of one is stored even when its letter is wrong. */
export function validateNiEs(value: string): CheckedText {
  const { validCIF, validDNI, validNIE } = $vatEsValidators
  return {
    isValid: value.length === 9 && !validCIF(value) && (validDNI(value) || validNIE(value)),
    value: !value || value.length === 9 ? value : undefined,
  }
}
