/** Keeps letters that are no accented form of another, such as "ø". */
export const removeDiacritics = (text: string): string =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .normalize('NFC')

/** For names of temporary files: words joined by "-". Accented letters are left out. */
export const slugify = (text: string): string =>
  text
    .toLowerCase()
    .replace(/[^a-z0-9_\-\s]/g, '')
    .replace(/[\s_-]+/g, '-')
    .replace(/^-|-$/g, '')

/** As `slugify`, but an underscore is a letter like any other. */
export const slugifyKeepingUnderscores = (value: unknown): string =>
  String(value)
    .toLowerCase()
    .replace(/\s+/g, '-')
    .replace(/[^a-z0-9_-]/g, '')
    .replace(/-+/g, '-')
    .replace(/^-|-$/g, '')

export const endsWith = (text: string | undefined, suffix: string | undefined): boolean =>
  Boolean(text && suffix && text.endsWith(suffix))

/** "7h 30m"; the blank between the two parts is there even when one of them is missing. */
export function decimalHoursToTime(value: number | string | null | undefined): string {
  if (!value) return '0m'
  const minutes = Math.round(Math.abs(Number(value)) * 60)
  if (!minutes) return ' '
  const hours = Math.floor(minutes / 60)
  const rest = minutes % 60
  return `${Number(value) < 0 ? '-' : ''}${hours ? `${hours}h` : ''} ${rest ? `${rest}m` : ''}`
}

/** The records that lack the field, such as those not deleted yet. */
export const onlyNullOrUndefined = <Item extends object>(
  list: readonly (Item | null | undefined)[] | null | undefined,
  field: keyof Item,
): Item[] | undefined =>
  list?.filter((item) => item !== null && item !== undefined).filter((item) => (item[field] ?? null) === null)

export function socialSecurityNumberFormat(value: number | string | null | undefined): string | undefined {
  if (!value) return undefined
  const digits = String(value).replace(/[\s/]/g, '')
  return [digits.slice(0, 2), digits.slice(2, 10), digits.slice(10)].join('/')
}

/** An account as it is printed: "ES91 2100 0418 4502 0005 1332". */
export const printedIban = (account: string | undefined): string =>
  (account ?? '')
    .replace(/[^a-z\d]/gi, '')
    .toUpperCase()
    .replace(/.{4}(?=.)/g, '$& ')

/** The same with only its two ends: "ES91 **** **** **** **** 1332". */
export function hiddenIban(account: string | undefined): string {
  const printed = printedIban(account)
  return printed.slice(0, 4) + printed.slice(4, -5).replace(/\S/g, '*') + printed.slice(4).slice(-5)
}

/** The text alone; nothing inside the markup is run or loaded. */
export const htmlToText = (html: string | undefined): string =>
  new DOMParser().parseFromString(html ?? '', 'text/html').documentElement.textContent ?? ''

/** For names made of what people write; nothing for an empty text. */
export const removeAccents = (text: string | undefined): string | undefined =>
  text ? removeDiacritics(text) : undefined

/** Whether the text holds what is looked for, which comes in lower case. "jose" finds "José", "josé" no "Jose". */
export function textMatches(text: string | undefined, query: string): boolean {
  if (text === undefined) return false
  return removeDiacritics(text).toLowerCase().includes(query) || text.toLowerCase().includes(query)
}

/** The first letter of each word, or of the text alone, in upper case; the rest stays. */
export const capitalizeWords = (text: string, eachWord = true): string =>
  (eachWord ? text.split(' ') : [text]).map((word) => word.charAt(0).toUpperCase() + word.slice(1)).join(' ')
