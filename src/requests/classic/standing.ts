import { computed } from 'vue'
import { getCompany } from '@/core/companies'
import { isItMe, listFirstNames, listNames } from '@/core/people'
import { forceArray } from '@/core/lookup'
import { rootScope } from '@/core/rootScope'
import { hasAutoApprove } from '@/core/AccessHelpers'
import type { Request } from '@/core/types'
import { canApproveByPolicy, shouldShowApprovalInfo } from '../rules/approvalPolicy'

/** Who looks at the request, and what that person may do with it. A request that is not stored yet is the user's own. */
export function standingOf(request: () => Request | undefined) {
  const isStored = computed(() => Boolean(request()?._id))
  const isOwn = computed(() => !isStored.value || isItMe(request()?.employees_id))
  const isPending = computed(() => !isStored.value || request()?.status === 'pending')
  const company = computed(() => getCompany(request()?.companies_id))
  const owners = computed(() => forceArray(request()?.employees_id))

  return {
    /** Whose rules hold for the request, whichever company the user is in. */
    company,
    /** As the backend has it: while a field is emptied to be filled anew, the screen keeps its shape. */
    stored: computed(() => (request()?._original ?? request()) as Request | undefined),
    isStored,
    isOwn,
    isPending,
    /** The fields that only its owner fills in. */
    mayEdit: computed(() => isOwn.value && isPending.value),
    /** Others than the owner decide; whether it is this one's turn, `mayApprove` says. */
    isDecider: computed(() => !isOwn.value && isPending.value),
    mayApprove: computed(() => canApproveByPolicy(request(), company.value, rootScope.whoAmI)),
    /** What nobody had to approve, its owner may take up again. */
    mayReopen: computed(() => {
      const record = request()
      return record?.status === 'done' && (!isOwn.value || hasAutoApprove(record))
    }),
    /** Somebody has approved, and somebody else still has to. */
    awaitsFurtherApproval: computed(() => shouldShowApprovalInfo(request(), company.value)),
    ownerName: computed(() => listNames(owners.value)),
    ownerFirstName: computed(() => listFirstNames(owners.value)),
  }
}
