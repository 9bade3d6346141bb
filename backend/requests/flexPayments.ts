import { Refusal } from '../httpErrors.ts'
import type { Call } from '../protocol/call.ts'
import { idList, part, parts, type StoredRecord } from '../store.ts'

/** The product that a request or an incidence is about, as its company offers it. */
function productOf(request: StoredRecord, { state }: Call): Record<string, unknown> | undefined {
  const company = state.store.find('companies', request.companies_id)
  return parts(part(company, 'parametrization'), 'flex_payments').find(
    ({ _id }) => _id === request.subtype_id,
  )
}

/** What screens show of the product. */
export function describeFlexPayment(request: StoredRecord, call: Call): Record<string, unknown> | undefined {
  const product = request.type === 'flex_payment' && productOf(request, call)
  if (!product) return undefined
  const { name, min_amount, max_amount } = product
  return { name, min_amount, max_amount }
}

/** One product, one open request. */
export function checkFlexPayment(request: StoredRecord, { state }: Call): void {
  const isSame = (other: StoredRecord) =>
    other._id !== request._id &&
    other.status === 'pending' &&
    other.subtype_id === request.subtype_id &&
    other.employees_id === request.employees_id
  if (state.store.list('requests').some(isSame)) throw new Refusal(400, { err: 'already_requested' })
}

/** An approved request ends what is in force from its start on, and unless it cancels the product begins anew. */
export function applyFlexPayment(request: StoredRecord, call: Call): void {
  const { store } = call.state
  const owner = store.find('employees', idList(request.employees_id)[0])
  if (!owner) return
  const { startDate: start, amount, holders, disable } = part(request, 'data')
  const incidences = parts(owner, 'incidences').map((one) => {
    const runs = one.subtype_id === request.subtype_id && (!one.end || String(one.end) > String(start))
    return runs ? { ...one, end: start } : one
  })
  const begun = {
    type: 'flex_payment',
    subtype: request.subtype,
    subtype_id: request.subtype_id,
    start,
    ...(request.subtype === 'nursery_check'
      ? { holders, amount: sum(parts(request.data as StoredRecord, 'holders')) }
      : { amount: amount ?? productOf(request, call)?.max_amount }),
  }
  store.save('employees', { ...owner, incidences: disable ? incidences : [...incidences, begun] })
}

const sum = (holders: Record<string, unknown>[]) =>
  holders.reduce((total, { amount }) => total + Number(amount ?? 0), 0)
