import { onIonViewWillEnter } from '@ionic/vue'
import { computed } from 'vue'
import { isNewViewsUser } from '@/core/companies'
import { appLoadRequests } from '@/core/requestList'
import { renewSession } from '@/core/renewSession'
import { rootScope } from '@/core/rootScope'
import { CurrentFlexPayments } from './CurrentFlexPayments'

/** What the employee can take in place of salary, and what he has of it. */
export function FlexPaymentProfileDataCtrl() {
  /** The products that follow from the session change with it. */
  async function refreshAll(): Promise<void> {
    // Whoever has not seen his inbox yet has no requests either; the newer inbox leaves them as they are.
    const requests = rootScope.requests && !isNewViewsUser() ? undefined : appLoadRequests()
    await Promise.all([
      renewSession(),
      requests?.catch(() => console.log('The requests could not be loaded')),
    ])
  }
  onIonViewWillEnter(refreshAll)

  const products = computed(() => {
    const offered = CurrentFlexPayments.getCurrentEmployeeFlexPayments() ?? []
    return [...offered.filter(({ active }) => active), ...offered.filter(({ active }) => !active)]
  })

  return { products, refreshAll }
}
