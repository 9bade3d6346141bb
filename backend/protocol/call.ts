import type { Request, Response } from 'express'
import type { Account } from '../identity/accounts.ts'
import type { BackendState } from '../state.ts'
import { idList } from '../store.ts'
import { isOn, paramsOf, text, type Params } from './params.ts'

/** One call of a signed-in user, as the resources see it. */
export interface Call {
  state: BackendState
  account: Account
  params: Params
  /** The company that the user works in: the one named by the call, else the user's own. */
  companyId: string
}

export function callOf(state: BackendState, request: Request, response: Response): Call {
  const account = response.locals.account as Account
  const params = paramsOf(request)
  return { state, account, params, companyId: activeCompany(account, text(request.query, 'companies_id')) }
}

export function activeCompany(account: Account, asked: string | undefined): string {
  return account.companiesAuthz.find(({ _id }) => _id === asked)?._id ?? account.companies_id
}

/** The ids of the companies that the call may read: the active one, and its group when the call asks for it. */
export function companiesInScope(call: Call): string[] {
  const widened = isOn(call.params, 'related_companies') || isOn(call.params, 'all_employees')
  return widened ? companyGroup(call) : [call.companyId]
}

export function companyGroup({ state, companyId }: Call): string[] {
  return [companyId, ...idList(state.store.find('companies', companyId)?.related_companies_id)]
}

export function myEmployeeIds({ state, account }: Call): string[] {
  return state.store
    .list('employees')
    .filter(({ email }) => email === account.email)
    .map(({ _id }) => _id)
}

/** Human resources and the company's own users see and change everybody's records. */
export function managesCompany(call: Call, companyId: unknown): boolean {
  const authz = call.account.companiesAuthz.find(({ _id }) => _id === companyId)
  if (!authz) return false
  return authz.role !== 'employee' || call.account.isHumanResources
}
