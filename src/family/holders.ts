import { mongoObjectId } from '@/core/mongoObjectId'
import { getEmployeeFromId } from '@/core/people'
import { rootScope } from '@/core/rootScope'
import type { Employee, Holder } from '@/core/types'
import { carryEdits } from '@/held/carryEdits'

/** The relatives of an employee, also those who no longer show. The signed-in employee's record is the newest. */
export function holdersOf(employeeId: string | undefined): Holder[] | undefined {
  const { employee } = rootScope
  return (employee?._id === employeeId ? employee : getEmployeeFromId(employeeId))?.holders
}

/** Each relative once, although one whose adding was repeated on its way may be there twice. */
function eachOnce(holders: readonly Holder[] = []): Holder[] {
  const byId = new Map<string, Holder>()
  for (const holder of holders) {
    const known = byId.get(holder._id)
    if (!known || known.deleteDate) byId.set(holder._id, holder)
  }
  return [...byId.values()]
}

/** Those that he has not deleted. */
export const shownHolders = (holders: readonly Holder[] | undefined): Holder[] =>
  eachOnce(holders).filter(({ deleteDate }) => !deleteDate)

export const newHolder = (values: Partial<Holder>): Holder => ({
  _id: mongoObjectId(),
  firstName: '',
  lastName: '',
  lastName2: '',
  ...values,
})

/** A relative as the form began with him, and as he is now. */
export interface HolderEdits {
  from: Holder
  to: Holder
}

/** The list with what was changed in a relative, be he new in it or not. */
export function withHolder(holders: readonly Holder[] | undefined, { from, to }: HolderEdits): Holder[] {
  const all = eachOnce(holders)
  const known = all.find(({ _id }) => _id === to._id)
  if (!known) return [...all, to]
  const edited = { ...known }
  carryEdits(from, to, edited)
  return all.map((holder) => (holder === known ? edited : holder))
}

/** Whether the employee has something in place of salary for this relative. */
export const isCovered = ({ incidences }: Employee, holderId: string): boolean =>
  Boolean(
    incidences?.some(
      ({ type, holders }) => type === 'flex_payment' && holders?.some(({ _id }) => _id === holderId),
    ),
  )
