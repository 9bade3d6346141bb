import { computed, onUnmounted, ref, shallowReactive } from 'vue'
import { appStore } from '@/core/appStore'
import { eventBus } from '@/core/eventBus'
import { groupBy } from '@/core/lookup'
import { recordPages } from '@/core/recordPages'
import { i18n } from '@/l10n/translator'
import { showConfirm } from '@/platform/dialogs'
import { oneStepAtATime } from '@/requests/confirmations'
import {
  listHumanTasks,
  listTaskTemplates,
  multiActionTasks,
  processNameProjection,
  type TaskFilter,
} from '../taskCalls'
import { byDueDate } from '../taskDates'
import { filterMap, taskFilters, timeFilter, type TaskFilterKind } from '../taskFilters'
import type { HumanTask } from '../taskTypes'

const tasksPerPage = 20

/** What the user has to do, page by page or, with a process, all tasks of that. */
export function TaskListCtrl(processId?: string) {
  const filters = processId
    ? taskFilters(['status', 'date'])
    : taskFilters(['module', 'process', 'status', 'date'], ['to_do', 'in_progress'])

  const pages = recordPages<HumanTask, TaskFilter>(
    (filter, known) =>
      processId
        ? listHumanTasks({ filter, filter_opts: null, projection: null, show_full_process: true })
        : listHumanTasks({
            // The pages follow the order of the replies, not that of the screen.
            filter: { ...filter, ...(known.length && { _id: { $lt: known[known.length - 1]._id } }) },
            filter_opts: { limit: tasksPerPage },
            projection: null,
            show_process_name: true,
          }),
    processId ? Infinity : tasksPerPage,
  )
  const tasks = computed(() => pages.records.value && [...pages.records.value].sort(byDueDate))

  /** A group in which everything is chosen leaves nothing out, and need not have arrived yet. */
  function narrowing(kind: TaskFilterKind) {
    const choices = filters.choicesOf(kind)
    return choices.some(({ selected }) => !selected) ? filterMap(choices) : undefined
  }

  const currentFilter = (): TaskFilter => ({
    type: 'task',
    companies_id: appStore.state.company._id,
    statuses: filterMap(filters.choicesOf('status')),
    time_filter: timeFilter(filters.choicesOf('date')),
    ...(processId
      ? { process_id: processId }
      : {
          employees_id: appStore.state.employee._id,
          portfolio_templates: narrowing('module'),
          processes: narrowing('process'),
          inbox: true,
        }),
  })

  /** Ids of the tasks that a bulk action is for. */
  const selected = shallowReactive(new Set<string>())

  let processesAsked = 0
  /** The processes of the chosen modules; the latest choice counts. */
  async function offerProcesses(): Promise<void> {
    const own = ++processesAsked
    const modules = filters.choicesOf('module').filter(({ selected: isChosen }) => isChosen)
    const found = modules.length
      ? await listHumanTasks({
          filter: {
            type: 'task',
            portfolio_templates: filterMap(modules),
            employees_id: appStore.state.employee._id,
          },
          filter_opts: null,
          projection: processNameProjection,
          show_process_name: true,
        })
      : []
    if (own !== processesAsked) return
    const processes = groupBy(found, ({ process_id }) => process_id ?? '')
    filters.offer(
      'process',
      [...processes].map(([_id, [{ process_name }]]) => ({ _id, name: process_name })),
    )
  }

  async function offerModules(): Promise<void> {
    if (processId) return
    filters.offer('module', await listTaskTemplates({ type: 'portfolio' }))
    await offerProcesses()
  }
  /** The list itself does not need the choices. */
  const logged = (failure: unknown) => console.error('error getting processes for filter', failure)

  const isRefreshing = ref(false)
  async function load(staysMeanwhile = false): Promise<void> {
    try {
      await pages.loadFirst(currentFilter(), { staysMeanwhile })
      selected.clear()
    } catch (failure) {
      console.error('Error getting tasks', failure)
    }
  }

  /** Everything anew, with the filters as they were at first. */
  async function refresh(): Promise<void> {
    isRefreshing.value = true
    filters.reset()
    for (const kind of ['module', 'process'] as const) filters.offer(kind, [])
    await load(true)
    isRefreshing.value = false
    // Nobody waits for them, and there may be thousands of tasks to go through.
    offerModules().catch(logged)
  }
  /** After a failure, with the filters as they are; their choices may have failed as well. */
  async function retry(): Promise<void> {
    await load()
    if (!filters.choicesOf('module').length) offerModules().catch(logged)
  }

  void refresh()
  onUnmounted(eventBus.on('reload-tasks', refresh))

  const { guarded } = oneStepAtATime()
  const confirmAction = (action: 'cancel' | 'close') =>
    guarded(async () => {
      const text = (name: string) => i18n.t(`task_inbox.task_detail.status.${name}`)
      const answer = await showConfirm({
        title: text(`multi-action-${action}-title`),
        message: text(`multi-action-${action}-message`),
        buttons: [text(`action-${action}`), text('discard')],
      })
      const ids = (tasks.value ?? []).map(({ _id }) => _id).filter((id) => selected.has(id))
      if (answer !== 1 || !ids.length) return
      try {
        await multiActionTasks(ids, action)
      } catch (failure) {
        console.error('Error changing status', failure)
      }
      // Also after a failure: the list shows how the tasks stand.
      await load()
    })

  return {
    tasks,
    filters,
    selected,
    isRefreshing,
    hasFailed: pages.hasFailed,
    allLoaded: pages.allLoaded,
    loadMore: pages.loadMore,
    load,
    refresh,
    retry,
    modulesChanged: () => void offerProcesses().catch(logged),
    cancelTasks: () => confirmAction('cancel'),
    finishTasks: () => confirmAction('close'),
  }
}
