import { CrudService } from './CrudService'
import { persistentStorage } from './persistentStorage'
import { rootScope } from './rootScope'
import { updateEmployee } from './session'
import type { Employee } from './types'

const employees = new CrudService<Employee>('employees')

/**
 * Reads the user's record again, which others may have changed: another phone, a kiosk, whoever decides on his requests.
 * It can be told to hold the reply back for something that must move smoothly: the week's hours are worked out anew. False
 * where the reply says nothing of him as he is now.
 */
export async function renewOwnRecord(moving?: Promise<unknown>): Promise<boolean> {
  const companyId = rootScope.company?._id
  const reply = await employees.find({ email: persistentStorage.get('userEmail') })
  await moving
  const employee = Array.isArray(reply) ? reply[0] : reply
  if (!employee || rootScope.company?._id !== companyId) return false
  updateEmployee(employee)
  return true
}
