import { ref, shallowRef } from 'vue'
import { appStore } from '@/core/appStore'
import { findBy } from '@/core/lookup'
import { listProcesses, listTaskTemplates } from '../taskCalls'
import { filterMap, taskFilters } from '../taskFilters'
import type { HumanProcess } from '../taskTypes'

/** A process is known by the person whom it is about; its own name follows where it says more. */
export function processTitle({ name = '', employees_id }: HumanProcess) {
  const person = findBy(appStore.state.all_people_unique, '_id', employees_id?.[0])
  const title = person ? [person.firstName, person.lastName].filter(Boolean).join(' ') : name
  return { title, subtitle: name === title ? undefined : name }
}

/** The processes of one module. */
export function ProcessListCtrl(templateId: string) {
  const filters = taskFilters(['status'], ['to_do', 'in_progress'])
  const title = ref('')
  const processes = shallowRef<HumanProcess[]>()
  const isLoading = ref(false)
  const hasFailed = ref(false)
  let asked = 0

  /** The latest question counts, whichever answer comes last. */
  async function load(): Promise<void> {
    const own = ++asked
    isLoading.value = true
    hasFailed.value = false
    const found = await listProcesses({
      filter: {
        type: 'process',
        portfolio_template_id: templateId,
        statuses: filterMap(filters.choicesOf('status')),
      },
      filter_opts: null,
      projection: null,
      show_tasks_status: true,
    }).catch((failure: unknown) => {
      console.error('The processes could not be loaded', failure)
      return undefined
    })
    if (own !== asked) return
    processes.value = found
    hasFailed.value = !found
    isLoading.value = false
  }

  function refresh(): Promise<void> {
    filters.reset()
    return load()
  }

  async function loadTitle(): Promise<void> {
    const [template] = await listTaskTemplates({ _id: templateId })
    title.value = template?.name ?? ''
  }

  void refresh()
  loadTitle().catch((failure: unknown) => console.error('The module has no name', failure))

  return { title, processes, isLoading, hasFailed, filters, load, refresh }
}
