import { computed, ref, shallowRef } from 'vue'
import { httpEndpoint } from '@/core/backendAddress'
import { componentHttp } from '@/core/http'
import { rootScope } from '@/core/rootScope'
import { sessionSignal } from '@/core/sessionSpan'
import type { VacationFigures } from './vacationFigures'

interface Answer {
  /** Whose figures they are, and in which company. */
  of: string
  figures: VacationFigures
}

/** A screen opened again shows the last figures until the next ones arrive. */
const latest = shallowRef<Answer>()
const isLoading = ref(false)
let running: { of: string; load: Promise<void> } | undefined

const user = () => `${rootScope.company?._id} ${rootScope.employee?._id}`

/** Never shown to the next person, nor in another company. */
const figures = computed(() => (latest.value?.of === user() ? latest.value.figures : undefined))

async function ask(of: string): Promise<void> {
  isLoading.value = true
  const companies_id = rootScope.company?._id
  try {
    const { data } = await componentHttp.post<VacationFigures | undefined>(
      `${httpEndpoint()}/dashboard/vacations/`,
      { current_request: null, companies_id },
    )
    if (typeof data !== 'object') throw new TypeError('The answer holds no balance')
    latest.value = { of, figures: data }
    sessionSignal().addEventListener('abort', () => (latest.value = undefined), { once: true })
  } finally {
    if (running?.of === of) {
      running = undefined
      isLoading.value = false
    }
  }
}

/** Whoever asks while an answer is on its way waits for that one. Fails when there is none. */
function load(): Promise<void> {
  const of = user()
  if (running?.of !== of) running = { of, load: ask(of) }
  return running.load
}

export const vacationBalance = { figures, isLoading, load }
