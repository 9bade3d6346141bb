/*
 * Makes the sample requests for shift swaps in the warehouse from a short list of people and
 * places. For each sample, logins become employee ids, the shifts are looked up in the employees
 * passed in, and one or two legs describe which shift goes from whom to whom. The employees must
 * therefore have their shifts before swapRecords runs. Each leg carries id and times of a shift
 * that really stands in the giver's plan.
 */
import { idOf } from '../ids.ts'
import { approversOf, memberByEmail } from '../sample/approvers.ts'
import { companyId, employeeId } from '../sample/ids.ts'
import { parts, type StoredRecord } from '../store.ts'

interface SwapSample {
  type: 'free_shift' | 'swap_shift' | 'push_shift'
  /** Whoever files it, and the colleague. */
  people: [string, string?]
  /** Which of their shifts to come, counted from the next one. */
  shift: number
  /**
   * How many of the people have agreed, in the order of the list: 1 is the one who files it, 2 is
   * both, which an exchange needs before it can be closed.
   */
  accepted?: number
  /**
   * Left out, the request is still pending.
   */
  status?: 'done' | 'rejected'
  description?: string
}

const samples: SwapSample[] = [
  {
    type: 'swap_shift',
    people: ['yolanda.saez', 'ivan.duarte'],
    shift: 4,
    accepted: 1,
    description: 'Tengo médico por la mañana',
  },
  { type: 'swap_shift', people: ['ivan.duarte', 'ruben.gallego'], shift: 6, accepted: 2 },
  { type: 'swap_shift', people: ['ivan.duarte', 'fatima.zahra'], shift: 8, accepted: 1 },
  { type: 'free_shift', people: ['ivan.duarte'], shift: 10, status: 'rejected' },
  { type: 'push_shift', people: ['joaquin.barrios', 'fatima.zahra'], shift: 5 },
]

/** Swaps in the warehouse, where people work in turns. */
export function swapRecords(employees: StoredRecord[], now: Date): StoredRecord[] {
  const companies_id = companyId('logistica')
  return samples.map(({ type, people, shift, accepted = 0, status, description }) => {
    const emails = people.flatMap((one) => (one ? [`${one}@miravalle-logistica.example`] : []))
    const ids = emails.map((email) => employeeId('logistica', email))
    const [me, colleague] = ids
    // The place counts from 0 among the shifts that start after now, in the order in which the
    // employee holds them. Place 4 is thus the fifth shift to come.
    const shiftOf = (id: string, place: number) => {
      const shifts = parts(
        employees.find(({ _id }) => _id === id),
        'shifts',
      ).filter(({ start }) => String(start) > now.toISOString())
      // There must be a shift at this place, or taking it apart throws. The sample with shift 8
      // needs nine shifts to come of the first person and ten of the colleague.
      const { _id, start, end } = shifts[place]
      return { type: 'shift', _id, date: start, end }
    }
    // Without an employee the company itself is the party, which is how a shift given up by
    // free_shift goes to nobody in particular.
    const party = (id?: string) => (id ? { employees_id: id } : { companies_id })
    const legs = [
      {
        from: party(me),
        to: party(colleague),
        type: type === 'free_shift' ? 'free' : 'swap',
        shift: shiftOf(me, shift),
      },
    ]
    // Only an exchange has a way back. The colleague gives the shift one place further on: for
    // shift 4 the first person gives place 4 and receives the colleague's place 5.
    if (type === 'swap_shift') {
      legs.push({ from: party(colleague), to: party(me), type: 'swap', shift: shiftOf(colleague, shift + 1) })
    }
    return {
      _id: idOf(`swap:${people.join(':')}:${shift}`),
      type: 'shift_swap',
      swap_type: type,
      status: status ?? 'pending',
      companies_id,
      employees_id: ids,
      swaps: legs,
      accepted_by_employees: ids.slice(0, accepted).map((employees_id) => ({ employees_id })),
      related_employees_id: approversOf(memberByEmail(emails[0])),
      involved_employees_id: [],
      escalated_employees_id: [],
      documents: [],
      data: { description },
      bpm_history: [{ ts: now.toISOString(), by: emails[0], action: { name: 'create' } }],
    }
  })
}
