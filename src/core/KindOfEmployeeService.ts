import { isItMe } from './people'
import { rootScope } from './rootScope'
import { check_im_their_boss_in_any_level } from './teams'

/** A user of the company who has no employee record. */
function isExternal(): boolean {
  if (rootScope.employee?._id) return false
  const roles = rootScope.whoAmI?.companiesAuthz ?? []
  return roles.some(({ _id, role }) => _id === rootScope.company?._id && role === 'company')
}

/** What the signed-in user is, in the company and to others. */
export const KindOfEmployeeService = {
  isItMe,
  isTeamLeaderOf: (employeeId: string): boolean =>
    check_im_their_boss_in_any_level(rootScope.employee?._id, employeeId, rootScope.company?.teams),
  isAdmin: (): boolean => Boolean(rootScope.employee?.is_rrhh) || isExternal(),
  isExternal,
}
