/*
 * Answers calls about the signed-in account: who it is, label tables in its language, its language
 * setting, the new-device notice and accepted terms. Each route first gets the account from
 * callOf, and the writing routes assign to that account object directly. A refusal is thrown as a
 * Refusal, whose status and body sendErrors can send.
 */
import { Router } from 'express'
import { notFound, Refusal } from '../httpErrors.ts'
import { masterTables } from '../masterData/masterTables.ts'
import { callOf } from '../protocol/call.ts'
import { text } from '../protocol/params.ts'
import type { BackendState } from '../state.ts'
import { isRecord } from '../store.ts'
import type { Account } from './accounts.ts'
import { whoAmI } from './whoAmI.ts'

/** The addresses about the signed-in user that aren't plain resources. */
export function identityRouter(state: BackendState): Router {
  const router = Router()

  router.get('/whoami/:email', (request, response) => {
    const call = callOf(state, request, response)
    // Only the address from the path is lowercased, so the match relies on account.email being
    // lower case already.
    if (request.params.email.toLowerCase() !== call.account.email)
      throw new Refusal(403, { err: 'forbidden' })
    response.json(whoAmI(call))
  })

  router.get(['/master_data', '/master_data/:name'], (request, response) => {
    const { account } = callOf(state, request, response)
    // A name in the path wins over the query. `?types=a&types=b` arrives as an array and a single
    // value as a string; flat() below makes a list of either. With neither, the reply is an empty
    // object.
    const asked = request.params.name ?? request.query.types ?? []
    const tables = masterTables(account.language, state.now())
    const names = [asked].flat().map(String)
    // hasOwn keeps inherited names such as "constructor" from counting as tables. One unknown name
    // refuses the whole call.
    const unknown = names.find((name) => !Object.hasOwn(tables, name))
    if (unknown) throw notFound(unknown)
    response.json(Object.fromEntries(names.map((name) => [name, tables[name]])))
  })

  router.put('/users/language', (request, response) => {
    const { account } = callOf(state, request, response)
    const language = text(request.query, 'language')
    if (!language || !isLanguage(language)) throw new Refusal(400, { err: 'bad_parameter', name: 'language' })
    account.language = language
    response.json({ _id: account._id, language })
  })

  router.get('/registered_logins', (request, response) => {
    const { account } = callOf(state, request, response)
    // finishSignIn copies the previous loginDate into lastAccess, so after a first sign-in there
    // is nothing to copy and the current one stands in.
    response.json({ login_date: account.loginDate, last_access: account.lastAccess ?? account.loginDate })
  })

  router.post('/registered_logins', (request, response) => {
    const { account } = callOf(state, request, response)
    account.hasNewLogin = false
    response.json({ _id: account._id, email: account.email, new_login: false })
  })

  router.post('/gdpr', (request, response) => {
    response.json(acceptTerms(state, callOf(state, request, response).account, request.body))
  })
  router.put('/gdpr/:id', (request, response) => {
    response.json(acceptTerms(state, callOf(state, request, response).account, request.body))
  })

  return router
}

/** An acceptance of the backend's own terms settles them; one of the app's terms is compared by its checksum. */
function acceptTerms(state: BackendState, account: Account, body: unknown): Record<string, unknown> {
  if (!isRecord(body)) throw new Refusal(400, { err: 'bad_body' })
  if (account.gdprMessage) {
    account.gdprMessage = undefined
    account.hasSettledTerms = true
  }
  // The date comes after the spread, so a date in the body is overwritten by the backend's clock.
  // An _id in the body is kept.
  const acceptance = { ...body, _id: body._id ?? state.store.newId(), date: state.now().toISOString() }
  account.gdpr = [...(account.gdpr ?? []), acceptance]
  return acceptance
}

/** Texts are looked up by this code later on, which a malformed one would break. */
function isLanguage(code: string): boolean {
  try {
    // A malformed tag throws a RangeError: "es_MX" ends in the catch, while "es-MX" passes. Only
    // the form is checked, not whether any texts exist for the language.
    return Intl.getCanonicalLocales(code).length === 1
  } catch {
    return false
  }
}
