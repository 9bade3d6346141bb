import { im_their_boss_in_any_level } from '@/core/teams'
import type { Employee, Team } from '@/core/types'

interface Viewer {
  employee?: Pick<Employee, '_id' | 'is_rrhh' | 'prohibitions'>
  /** A user of the company without an employee record in it. */
  isExternal: boolean
  teams?: readonly Team[]
  people?: readonly Employee[]
}

/** The ids of those whose clockings somebody sees and approves; his own is among them where he manages everybody. */
export function managedPeople({ employee, isExternal, teams, people = [] }: Viewer): Set<string> {
  const everybody = () => new Set(people.map(({ _id }) => _id))
  if (!employee?._id) return isExternal ? everybody() : new Set()
  // Who manages people for the whole company does so whatever team he leads, or may not at all.
  if (employee.is_rrhh) return employee.prohibitions?.clocking ? new Set() : everybody()
  return new Set(im_their_boss_in_any_level(employee._id, teams))
}
