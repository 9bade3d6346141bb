/*
 * Builds the reply to /whoami from the account, the company of the call and the user's employee
 * records. One account can have records in several companies: employees_id is the one in the
 * call's company, or undefined if there is none, while all_employees_id lists them all.
 */
import { myEmployeeIds, type Call } from '../protocol/call.ts'

/** The identity of the signed-in user, seen from the company that the call names. */
export function whoAmI(call: Call): Record<string, unknown> {
  const { state, account, companyId } = call
  const company = state.store.find('companies', companyId)
  const all = myEmployeeIds(call)
  return {
    _id: account._id,
    email: account.email,
    language: account.language,
    companies_id: companyId,
    company: { _id: companyId, name: company?.name, related_companies_id: company?.related_companies_id },
    employees_id: all.find((id) => state.store.find('employees', id)?.companies_id === companyId),
    all_employees_id: all,
    companiesAuthz: account.companiesAuthz,
    team_map: {},
    no_update_gdpr: account.hasSettledTerms,
    gdpr: account.gdpr,
    gdpr_message: account.gdprMessage,
    registered_login: {
      new_login: account.hasNewLogin,
      tittle: 'Nuevo inicio de sesión',
      body: '<p>Se ha iniciado sesión en tu cuenta desde un <b>dispositivo nuevo</b>. Si no has sido tú, avisa a Recursos Humanos.</p>',
    },
  }
}
