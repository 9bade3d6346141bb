import { Refusal } from '../httpErrors.ts'
import { myEmployeeIds, type Call } from '../protocol/call.ts'
import { idList, part, parts, type StoredRecord } from '../store.ts'

/** Each person once: a browser may have sent his agreement twice. */
const acceptedBy = (request: StoredRecord | undefined) => [
  ...new Set(parts(request, 'accepted_by_employees').map(({ employees_id }) => String(employees_id))),
]

const movedId = (leg: Record<string, unknown>) => part(leg, 'shift')._id ?? part(leg, 'sequence')._id

/** Each step of a swap belongs to somebody: a colleague agrees for himself, and whoever takes part never approves. */
export function checkSwap(request: StoredRecord, call: Call, action: string): StoredRecord {
  const { store } = call.state
  const stored = store.find('requests', request._id)
  const people = idList(request.employees_id)
  const mine = myEmployeeIds(call)
  const me = people.find((id) => mine.includes(id))
  if (!stored) {
    if (!me || me !== people[0]) throw new Refusal(403, { err: 'forbidden' })
    if (!parts(request, 'swaps').every((leg) => holderOf(leg, call)))
      throw new Refusal(400, { err: 'unknown_shift' })
    const isExchange = request.swap_type === 'swap_shift'
    // Whoever offers an exchange has agreed to it.
    return isExchange ? { ...request, accepted_by_employees: [{ employees_id: me }] } : request
  }
  if (action !== 'save' && stored.status !== 'pending') throw new Refusal(400, { err: 'not_pending' })
  const before = acceptedBy(stored)
  const added = acceptedBy(request).filter((id) => !before.includes(id))
  if (added.some((id) => id !== me || stored.status !== 'pending'))
    throw new Refusal(403, { err: 'forbidden' })
  if (action === 'close' || action === 'reject') {
    if (me) throw new Refusal(403, { err: 'forbidden' })
    const isAgreed = request.swap_type !== 'swap_shift' || before.length === 2
    if (action === 'close' && !isAgreed) throw new Refusal(400, { err: 'not_accepted' })
  }
  return request
}

/** The list in which the shift of a leg stands: an employee's, or that of the open ones. */
function holderOf(leg: Record<string, unknown>, { state }: Call): StoredRecord | undefined {
  const id = movedId(leg)
  const giver = part(leg, 'from').employees_id
  if (!giver) return state.store.find('open_shifts', id)
  return parts(state.store.find('employees', giver), 'shifts').find(({ _id }) => _id === id) as
    StoredRecord | undefined
}

/** An approved swap changes the schedules. */
export function applySwap(request: StoredRecord, call: Call): void {
  const { store } = call.state
  const moves = parts(request, 'swaps').map((leg) => ({ leg, shift: holderOf(leg, call) }))
  for (const { leg, shift } of moves) {
    if (!shift) continue
    const [giver, receiver] = [part(leg, 'from'), part(leg, 'to')].map(({ employees_id }) =>
      store.find('employees', employees_id),
    )
    if (giver) {
      const shifts = parts(giver, 'shifts').filter(({ _id }) => _id !== shift._id)
      store.save('employees', { ...giver, shifts })
    } else store.remove('open_shifts', shift._id)
    if (receiver) store.save('employees', { ...receiver, shifts: [...parts(receiver, 'shifts'), shift] })
    else store.save('open_shifts', { ...shift, companies_id: request.companies_id })
  }
}
