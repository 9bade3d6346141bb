/*
 * Builds the accounts with which the sample people sign in, keyed by email address. The roster is
 * walked in its order: the first entry of an address creates the account, and a further one only
 * adds its company there. After the walk comes one more account, which has the role of the company
 * itself.
 */
import { userIdOf, type Account, type CompanyAuthz } from '../identity/accounts.ts'
import { companies } from './companies.ts'
import { companyId } from './ids.ts'
import { roster, type CompanyKey } from './roster.ts'
import { samplePassword, secondFactorCode } from './samplePeople.ts'

/** What makes single people's sign-in special. */
const particulars: Record<string, Partial<Account>> = {
  'elena.prieto@miravalle.example': { secondFactorCode },
  'nadia.haddad@miravalle.example': { hasSettledTerms: false, hasNewLogin: true },
  'claudia.ferrer@miravalle.example': { language: 'ca' },
  'ines.carvalho@miravalle.example': { language: 'pt-pt' },
  'raul.jimenez@miravalle.example': { language: 'en' },
}

export function sampleAccounts(): Map<string, Account> {
  const accounts = new Map<string, Account>()
  for (const { email, company, isHumanResources } of roster) {
    const known = accounts.get(email)
    // Somebody on the roster of two companies keeps one account with two entries here.
    // companies_id and isHumanResources stay as the first entry set them, so the roster's order
    // decides them.
    if (known) known.companiesAuthz.push(authz(company, 'employee'))
    else accounts.set(email, account(email, authz(company, 'employee'), isHumanResources))
  }
  const owner = 'direccion@miravalle.example'
  accounts.set(owner, account(owner, authz('miravalle', 'company')))
  return accounts
}

/**
 * The particulars are spread last and so win over the defaults, for example 'ca' over 'es' as the
 * language.
 */
function account(email: string, company: CompanyAuthz, isHumanResources = false): Account {
  return {
    _id: userIdOf(email),
    email,
    password: samplePassword,
    language: 'es',
    companies_id: company._id,
    companiesAuthz: [company],
    isHumanResources,
    hasSettledTerms: true,
    hasNewLogin: false,
    ...particulars[email],
  }
}

function authz(company: CompanyKey, role: CompanyAuthz['role']): CompanyAuthz {
  return { _id: companyId(company), name: companies[company].name, role }
}
