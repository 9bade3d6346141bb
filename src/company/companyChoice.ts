import type { WhoAmI } from '@/core/types'

const shownLetters = 14

/** The title of the company section: whole for who knows only one, else short, to leave room for the choice. */
export function limitCompanyName(name: string | undefined, whoAmI: WhoAmI | undefined): string {
  const companies = whoAmI?.companiesAuthz
  if (!companies) return ''
  if (companies.length === 1) return name ?? ''
  return `${(name ?? '').slice(0, shownLetters)}...`
}

/** The companies in which the user has something to do; to look after one is not enough. */
export const allowedCompanies = (whoAmI: WhoAmI | undefined) =>
  (whoAmI?.companiesAuthz ?? []).filter(({ role }) => role === 'employee' || role === 'company')
