import { reactive, shallowReactive } from 'vue'
import { i18n } from '@/l10n/translator'
import type { TaskStatus } from './taskTypes'

export type TaskFilterKind = 'module' | 'process' | 'status' | 'date'

export interface TaskFilterChoice {
  /** Nothing for dates, which have a `code`. */
  _id?: string
  code?: string
  readonly name: string
  selected: boolean
}

export interface TaskFilterGroup {
  id: TaskFilterKind
  readonly name: string
  choices: TaskFilterChoice[]
}

/** Days are chosen one at a time. */
export const isSingleSelect = ({ id }: TaskFilterGroup): boolean => id === 'date'

/** The app's own choices follow its language. */
const own = (key: string, rest: Pick<TaskFilterChoice, '_id' | 'code'>): TaskFilterChoice =>
  reactive({
    ...rest,
    selected: false,
    get name() {
      return i18n.t(key)
    },
  })

const taskStatuses: TaskStatus[] = ['to_do', 'in_progress', 'canceled', 'done']

const titles = { module: 'modules', process: 'processes', status: 'statuses', date: 'dates' }
const ownChoices: Record<TaskFilterKind, () => TaskFilterChoice[]> = {
  module: () => [],
  process: () => [],
  status: () => taskStatuses.map((_id) => own(`task_inbox.task_detail.status.${_id}`, { _id })),
  date: () => [
    own('task_inbox.filters.any_date', { code: '_none' }),
    ...['today', 'next', 'recent'].map((code) => own(`task_inbox.filters.${code}`, { code })),
  ],
}

/** As the backend wants it: true means left out. */
export const filterMap = (choices: readonly TaskFilterChoice[]): Record<string, boolean> =>
  Object.fromEntries(choices.map(({ _id = '', selected }) => [_id, !selected]))

export function timeFilter(choices: readonly TaskFilterChoice[]): { type?: string } {
  const code = choices.findLast(({ selected }) => selected)?.code
  return code ? { type: code } : {}
}

/** One tap. In a group where one choice rules out the others, something always stays chosen. */
export function toggleChoice(group: TaskFilterGroup, choice: TaskFilterChoice): void {
  if (isSingleSelect(group)) for (const other of group.choices) other.selected = false
  choice.selected = !choice.selected
}

/** By what one list can be narrowed. It begins with the statuses that its screen is there for. */
export function taskFilters(
  kinds: readonly TaskFilterKind[],
  firstStatuses: readonly TaskStatus[] = taskStatuses,
) {
  const groups = kinds.map((id): TaskFilterGroup => ({
    id,
    choices: shallowReactive(ownChoices[id]()),
    get name() {
      return i18n.t(`task_inbox.filters.choices.${titles[id]}`)
    },
  }))
  const choicesOf = (kind: TaskFilterKind) => groups.find(({ id }) => id === kind)?.choices ?? []

  /** The app's own choices as they were at first. */
  function reset(): void {
    for (const choice of choicesOf('status')) {
      choice.selected = firstStatuses.some((status) => status === choice._id)
    }
    for (const choice of choicesOf('date')) choice.selected = choice.code === '_none'
  }
  reset()

  return {
    groups,
    choicesOf,
    reset,
    /** Offers these records, all of them selected. */
    offer(kind: TaskFilterKind, records: readonly { _id: string; name?: string }[]): void {
      const choices = records.map(({ _id, name = '' }) => reactive({ _id, name, selected: true }))
      choicesOf(kind).splice(0, Infinity, ...choices)
    },
    /** Whether the list leaves something out. */
    isActive: () =>
      groups.some((group) =>
        isSingleSelect(group)
          ? group.choices.some(({ code, selected }) => code === '_none' && !selected)
          : group.choices.some(({ selected }) => !selected),
      ),
  }
}
