import { ComponentCrudService } from '@/core/ComponentCrudService'
import { addToAddress, componentHttp } from '@/core/http'
import { refusePage, resourceAddress } from '@/core/resourceProtocol'
import type { BackendRecord } from '@/core/types'
import type { HumanProcess, HumanTask, PortfolioTemplate } from './taskTypes'

/** By id or status; true means left out. */
type Excluded = Record<string, boolean>

export interface TaskFilter {
  type?: 'task' | 'process' | 'portfolio'
  /** One record, or the page that follows a record. */
  _id?: string | { $lt: string }
  companies_id?: string
  employees_id?: string
  /** Only what the user has to do. */
  inbox?: true
  statuses?: Excluded
  time_filter?: { type?: string }
  portfolio_templates?: Excluded
  processes?: Excluded
  process_id?: string
  portfolio_template_id?: string
}

interface TaskQuery {
  filter: TaskFilter
  filter_opts?: { limit: number } | null
  /** Fields that the reply leaves out. */
  projection?: Record<string, 0> | null
  /** Tasks come with the name of their process. */
  show_process_name?: true
  show_full_process?: true
  from_process_list?: true
  /** Processes come with the number of their tasks. */
  show_tasks_status?: true
  /** Numbers of processes come instead of records. */
  count_by_portfolio_template?: true
}

const listOf = <Item extends BackendRecord>(resource: string, query: TaskQuery): Promise<Item[]> =>
  new ComponentCrudService<Item>(resource).list(null, { ...query }, true)

export const listHumanTasks = (query: TaskQuery) => listOf<HumanTask>('human_tasks', query)
export const listProcesses = (query: TaskQuery) => listOf<HumanProcess>('human_tasks', query)
/** Without a name nobody could tell what a module is for. */
export const listTaskTemplates = async (filter: TaskFilter) =>
  (await listOf<PortfolioTemplate>('human_task_templates', { filter })).filter(
    ({ _id, name }) => _id && typeof name === 'string',
  )

interface ProcessCount {
  /** Of the template. */
  _id: string
  count: number
}
export const countProcesses = (filter: TaskFilter) =>
  listOf<ProcessCount>('human_tasks', {
    filter,
    filter_opts: null,
    projection: null,
    count_by_portfolio_template: true,
  })

/** Processes that are not over yet, by their module. */
export const pendingStatuses: Excluded = { in_progress: false, to_do: false, canceled: true, done: true }

const withoutFields = (...fields: string[]) => Object.fromEntries(fields.map((field) => [field, 0] as const))

const unread = [
  ...['bpm_history', 'groups', 'portfolio_id', 'select_employee', 'begin_date', 'expiration_date'],
  ...['companies_id', 'description', 'employees_id', 'status', 'create_date'],
  ...['functional_roles', 'custom_functional_roles'],
]
/** For lists that only count or name. */
export const taskListProjection = withoutFields(...unread, 'create_employees_id')
export const processNameProjection = withoutFields(...unread)

/** Cancels or finishes several tasks at once. */
export async function multiActionTasks(ids: string[], action: 'cancel' | 'close'): Promise<void> {
  const address = addToAddress(resourceAddress('human_tasks'), { multi_action: true, action })
  refusePage((await componentHttp.post<unknown>(address, ids)).data)
}
