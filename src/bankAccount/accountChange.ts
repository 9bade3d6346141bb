import { isIban, storedIban } from '@/core/iban'

/** The account in use may have been stored in small letters. */
export const differentBankAccounts = (old: string | undefined, wanted: string | undefined): boolean =>
  !old || storedIban(old) !== storedIban(wanted ?? '')

/** Whether the salary can go to the new account from now on. */
export const isAccountChange = (old: string | undefined, wanted: string | undefined): boolean =>
  Boolean(wanted && isIban(wanted)) && differentBankAccounts(old, wanted)
