import { toRaw } from 'vue'
import { CrudService } from '@/core/CrudService'
import { mongoObjectId } from '@/core/mongoObjectId'
import { getEmployeeFromId } from '@/core/people'
import { rootScope } from '@/core/rootScope'
import { updateEmployee } from '@/core/session'
import type { Employee, Holder } from '@/core/types'

const employees = new CrudService<Employee>('employees')

/** The relatives of an employee, also those who no longer show. The signed-in employee's record is the newest. */
export function holdersOf(employeeId: string | undefined): Holder[] | undefined {
  const { employee } = rootScope
  return (employee?._id === employeeId ? employee : getEmployeeFromId(employeeId))?.holders
}

export const newHolder = (): Holder => ({
  _id: mongoObjectId(),
  firstName: '',
  lastName: '',
  lastName2: '',
  relationShip: 'children',
})

/** Stores another relative of the signed-in employee. */
export async function storeHolder(holder: Holder): Promise<void> {
  const employee = toRaw(rootScope.employee)
  if (!employee) throw new Error('Nobody is signed in')
  updateEmployee(await employees.upsert({ ...employee, holders: [...(employee.holders ?? []), holder] }))
}
