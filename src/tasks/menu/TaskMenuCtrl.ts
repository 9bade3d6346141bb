import { ref, shallowRef, type Ref } from 'vue'
import { appStore } from '@/core/appStore'
import { sessionSignal } from '@/core/sessionSpan'
import { whenShown } from '@/widgets/screen/whenShown'
import {
  countProcesses,
  listHumanTasks,
  listTaskTemplates,
  pendingStatuses,
  taskListProjection,
} from '../taskCalls'
import type { PortfolioTemplate } from '../taskTypes'

interface Menu {
  /** Whose it is: of this person, in this company. */
  session: AbortSignal
  companyId: string | undefined
  pendingTasks: Ref<number | undefined>
  templates: Ref<PortfolioTemplate[] | undefined>
  /** Of pending processes, by template. */
  counts: Ref<Map<string, number> | undefined>
}

let last: Menu | undefined

/** The menu as it was left shows until the fresh numbers have arrived. */
function menuOfNow(): Menu {
  const session = sessionSignal()
  const companyId = appStore.state.company._id
  if (last?.session !== session || last.companyId !== companyId) {
    last = { session, companyId, pendingTasks: ref(), templates: shallowRef(), counts: shallowRef() }
  }
  return last
}

/** Where the user's tasks and the company's processes begin, and how many wait there. */
export function TaskMenuCtrl() {
  const { companyId, pendingTasks, templates, counts } = menuOfNow()

  const logged = (failure: unknown) => console.error('What waits could not be counted', failure)

  async function countTasks(): Promise<void> {
    const tasks = await listHumanTasks({
      filter: {
        type: 'task',
        companies_id: companyId,
        employees_id: appStore.state.employee._id,
        statuses: pendingStatuses,
        inbox: true,
      },
      filter_opts: null,
      projection: taskListProjection,
    })
    pendingTasks.value = tasks.length
  }

  async function countWaiting(): Promise<void> {
    const found = await countProcesses({ type: 'process', statuses: pendingStatuses })
    counts.value = new Map(found.map(({ _id, count }) => [_id, count]))
  }

  /** Each part of the menu changes with its own answer; a number that does not come stays as it was. */
  async function load(): Promise<void> {
    const counted = countTasks().catch(logged)
    templates.value = await listTaskTemplates({ type: 'portfolio' })
    await Promise.all([counted, countWaiting().catch(logged)])
  }
  const { hasFailed, refresh } = whenShown(load, undefined, Boolean(templates.value))

  return {
    pendingTasks,
    /** Nothing until they have arrived. */
    templates,
    hasFailed,
    countOf: ({ _id }: PortfolioTemplate) => counts.value && (counts.value.get(_id) ?? 0),
    refresh,
  }
}
