import { computed, shallowRef } from 'vue'
import { rootScope } from '@/core/rootScope'
import { t } from '@/l10n/translator'
import { personal_matters_calculator_back } from '@/leave/personalMatters'
import type { PersonalMatterBalance } from '@/quadrant/leaveBalance'
import { whenShown } from '@/widgets/screen/whenShown'
import { lastDayToTake, personalMatterRows } from './personalMatterHours'

async function load(): Promise<PersonalMatterBalance> {
  const { employee, company, public_calendars } = rootScope
  if (!employee) throw new Error('There is nobody to count for')
  const until = lastDayToTake(employee)
  return personal_matters_calculator_back(employee, company, until, undefined, public_calendars)
}

/** How many hours the employee has left for his own matters; the phone counts them. */
export function PersonalMatterProfileDataCtrl() {
  const balance = shallowRef<PersonalMatterBalance>()
  const { isWaiting, hasFailed, refresh } = whenShown(load, (counted) => (balance.value = counted))
  return { isWaiting, hasFailed, refresh, rows: computed(() => personalMatterRows(balance.value, t)) }
}
