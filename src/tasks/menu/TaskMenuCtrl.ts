import { onUnmounted, ref, shallowRef, type Ref } from 'vue'
import { appStore } from '@/core/appStore'
import { eventBus } from '@/core/eventBus'
import { sessionSignal } from '@/core/sessionSpan'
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
  templates: Ref<PortfolioTemplate[]>
  /** Of pending processes, by template. */
  counts: Ref<Map<string, number> | undefined>
}

let last: Menu | undefined

/** The menu as it was left shows until the fresh numbers have arrived. */
function menuOfNow(): Menu {
  const session = sessionSignal()
  const companyId = appStore.state.company._id
  if (last?.session !== session || last.companyId !== companyId) {
    last = { session, companyId, pendingTasks: ref(), templates: shallowRef([]), counts: shallowRef() }
  }
  return last
}

/** Where the user's tasks and the company's processes begin, and how many wait there. */
export function TaskMenuCtrl() {
  const { companyId, pendingTasks, templates, counts } = menuOfNow()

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

  async function loadTemplates(): Promise<void> {
    templates.value = await listTaskTemplates({ type: 'portfolio' })
    const found = await countProcesses({ type: 'process', statuses: pendingStatuses })
    counts.value = new Map(found.map(({ _id, count }) => [_id, count]))
  }

  /** Each part of the menu changes with its own answer; without one it stays as it was. */
  const refresh = () => Promise.allSettled([countTasks(), loadTemplates()])

  void refresh()
  onUnmounted(eventBus.on('reload-tasks-menu', refresh))

  return {
    pendingTasks,
    templates,
    countOf: ({ _id }: PortfolioTemplate) => counts.value && (counts.value.get(_id) ?? 0),
    refresh,
  }
}
