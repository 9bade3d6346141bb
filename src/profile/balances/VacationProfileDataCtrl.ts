import { computed, shallowRef } from 'vue'
import { httpEndpoint } from '@/core/backendAddress'
import { componentHttp } from '@/core/http'
import { rootScope } from '@/core/rootScope'
import { sessionSignal } from '@/core/sessionSpan'
import { t } from '@/l10n/translator'
import { whenShown } from '@/widgets/screen/whenShown'
import { vacationRows, type VacationFigures } from './vacationFigures'

/** Opened again, the screen shows the last figures until the next ones arrive. They belong to one user in one company. */
const latest = shallowRef<{ of: string; figures: VacationFigures }>()
const user = () => `${rootScope.company?._id} ${rootScope.employee?._id}`

async function load() {
  const of = user()
  const { data } = await componentHttp.post<VacationFigures | undefined>(
    `${httpEndpoint()}/dashboard/vacations/`,
    { current_request: null, companies_id: rootScope.company?._id },
  )
  if (!data || typeof data !== 'object') throw new TypeError('The answer holds no balance')
  return { of, figures: data }
}

/** How many days of vacation the employee has left. */
export function VacationProfileDataCtrl() {
  const figures = computed(() => (latest.value?.of === user() ? latest.value.figures : undefined))
  const take = (answer: NonNullable<typeof latest.value>) => {
    latest.value = answer
    // Nothing of it stays for whoever signs in next.
    sessionSignal().addEventListener('abort', () => (latest.value = undefined), { once: true })
  }
  const { isWaiting, hasFailed, refresh } = whenShown(load, take, Boolean(figures.value))
  return {
    isWaiting,
    hasFailed,
    refresh,
    rows: computed(() => vacationRows(figures.value, rootScope.company?.parametrization ?? {}, t)),
  }
}
