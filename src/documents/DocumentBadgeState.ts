import { computed } from 'vue'
import { rootScope } from '@/core/rootScope'
import { documentGroups, type DocumentGroupName } from './documentGroups'
import { payrollUtils } from './payrollUtils'
import { markDocumentRead } from './readMarks'

/** The session's documents as the newer views ask for them. */
export const DocumentBadgeState = {
  documentsOf: (group: DocumentGroupName) => rootScope[documentGroups[group].list],
  unreadOf: (group: DocumentGroupName) => rootScope[documentGroups[group].badge] ?? 0,
  /** Whether there is news; what belongs to training, safety and contracts can wait. */
  newNotificationBubble: computed(() =>
    Boolean(rootScope.personalDocsBadge || rootScope.companyDocsBadge || rootScope.payrollDocsBadge),
  ),
  payrollUtils,
  markDocumentRead,
}
