import { mongoObjectId } from '@/core/mongoObjectId'
import { getEmployeeFromId } from '@/core/people'
import { rootScope } from '@/core/rootScope'
import type { Employee, Holder } from '@/core/types'

/** The relatives of an employee, also those who no longer show. The signed-in employee's record is the newest. */
export function holdersOf(employeeId: string | undefined): Holder[] | undefined {
  const { employee } = rootScope
  return (employee?._id === employeeId ? employee : getEmployeeFromId(employeeId))?.holders
}

/** Those that he has not deleted. */
export const shownHolders = (holders: readonly Holder[] | undefined): Holder[] =>
  holders?.filter(({ deleteDate }) => !deleteDate) ?? []

export const newHolder = (values: Partial<Holder>): Holder => ({
  _id: mongoObjectId(),
  firstName: '',
  lastName: '',
  lastName2: '',
  ...values,
})

/** The list with a relative as he is now, be he new in it or not. */
export function withHolder(holders: readonly Holder[] | undefined, holder: Holder): Holder[] {
  const others = holders ?? []
  return others.some(({ _id }) => _id === holder._id)
    ? others.map((other) => (other._id === holder._id ? holder : other))
    : [...others, holder]
}

/** Whether the employee has something in place of salary for this relative. */
export const isCovered = ({ incidences }: Employee, holderId: string): boolean =>
  Boolean(
    incidences?.some(
      ({ type, holders }) => type === 'flex_payment' && holders?.some(({ _id }) => _id === holderId),
    ),
  )
