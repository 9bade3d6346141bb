/*
 * Pins the rules by which tasks are shown and handled: rights and the steps they open, due dates,
 * the naming of roles, and list filters. Rights come first, since statusSteps works from what
 * taskRights returns for the same task. The filter test is one long sequence on shared state, so
 * each expectation depends on the taps and resets before it.
 */
import { expect, test } from 'vitest'
import { assignableRoles, printFunctionalRoles } from './functionalRoles'
import { byDueDate, dueDateText, isOverdue } from './taskDates'
import { filterMap, taskFilters, timeFilter, toggleChoice } from './taskFilters'
import { isSelectable, statusSteps, taskRights } from './taskRights'
import type { HumanTask, TaskStatus } from './taskTypes'

const allRights = { edit: true, comment: true, reassign: true, cancel: true, finish: true, reopen: true }

// Each row gives the task, the actions in picker order, and whether it should be started first.
// Full rights never show all four steps together: "reopen" needs a task that is over, the others
// an open one.
test.each<[string, Pick<HumanTask, 'status' | 'permissions' | 'request_templates'>, string[], boolean]>([
  ['new', { status: 'to_do', permissions: allRights }, ['start', 'close', 'cancel'], false],
  [
    'new with requests to send',
    { status: 'to_do', permissions: allRights, request_templates: [{}] },
    ['start', 'close', 'cancel'],
    true,
  ],
  [
    'begun',
    { status: 'in_progress', permissions: allRights, request_templates: [{}] },
    ['close', 'cancel'],
    false,
  ],
  ['finished', { status: 'done', permissions: allRights }, ['reopen'], false],
  ['without rights', { status: 'to_do' }, [], false],
  ['only to be edited', { status: 'to_do', permissions: { edit: true } }, ['start'], false],
])('a task that is %s offers its steps', (_, task, actions, shouldStart) => {
  const rights = taskRights(task)
  expect(statusSteps(task, rights).map(({ action }) => action)).toEqual(actions)
  expect(rights.shouldStart).toBe(shouldStart)
})

test('only an open task that may be both cancelled and finished is selected', () => {
  const selectable = (status: TaskStatus, permissions = {}) => isSelectable({ status, permissions })
  expect(selectable('to_do', { cancel: true, finish: true })).toBe(true)
  expect(selectable('done', { cancel: true, finish: true })).toBe(false)
  expect(selectable('to_do', { finish: true })).toBe(false)
})

test('due dates: a bare day is that day everywhere, and late from its very moment', () => {
  const due = (date: string, status: TaskStatus = 'to_do') => ({ due_date: new Date(date), status })
  expect(dueDateText(due('2026-03-05T00:00:00Z'), 'es')).toBe('05 mar')
  // Only the part before the hyphen counts, so "fr-FR" finds French; "de" is not among the month
  // languages and falls back to Spanish.
  expect(dueDateText(due('2026-01-05T12:00:00Z'), 'fr-FR')).toBe('05 janv.')
  expect(dueDateText(due('2026-01-05T12:00:00Z'), 'de')).toBe('05 ene')
  expect(dueDateText({}, 'es')).toBe('')
  const now = new Date('2026-03-05T10:00:00Z')
  expect(isOverdue(due('2026-03-05T09:59:00Z'), now)).toBe(true)
  expect(isOverdue(due('2026-03-05T10:01:00Z'), now)).toBe(false)
  expect(isOverdue({ status: 'to_do' }, now)).toBe(false)
  expect(isOverdue(due('2026-03-05T09:59:00Z', 'done'), now)).toBe(false)
  const list: { n: number; due_date?: Date }[] = [
    { n: 1 },
    { n: 2, ...due('2026-03-06') },
    { n: 3 },
    // As another program may have written it.
    { n: 5, due_date: Date.parse('2026-03-05T01:00Z') as unknown as Date },
    { n: 4, ...due('2026-03-05') },
  ]
  // Tasks 1 and 3 have no date and both count as the largest safe integer. Their difference is 0,
  // so the stable sort keeps them in their order, after 4 (midnight), 5 (one o'clock) and 2 (the
  // next day).
  expect(list.sort(byDueDate).map(({ n }) => n)).toEqual([4, 5, 2, 1, 3])
})

test('who has to do a task: one by name, several, nobody', () => {
  const roles = [
    { _id: 'a', name: 'IT' },
    { _id: 'b', name: 'x', meta_role: 'employee' as const },
  ]
  const t = (key: string) => key.replace('task_inbox.task_detail.roles.', '')
  const print = (...ids: string[]) => printFunctionalRoles(ids, roles, t)
  // An id without a role is passed over, so "gone" with "a" still prints one name, while "gone"
  // alone leaves the placeholder.
  expect([print('gone', 'a'), print('b'), print('a', 'b'), print('gone')]).toEqual([
    'IT',
    'meta_roles.employee',
    'several',
    'placeholder',
  ])
  // The role with the meta role "employee" is offered once the task has a list of employees, even
  // an empty one.
  expect(assignableRoles(roles, {})).toEqual([roles[0]])
  expect(assignableRoles(roles, { employees_id: [] })).toEqual(roles)
})

test('filters travel as what they leave out, and begin with what their screen is there for', () => {
  const { groups, choicesOf, reset, offer, isActive } = taskFilters(
    ['module', 'status', 'date'],
    ['to_do', 'in_progress'],
  )
  const statuses = { to_do: false, in_progress: false, canceled: true, done: true }
  expect(filterMap(choicesOf('status'))).toEqual(statuses)
  // Active from the start, since "canceled" and "done" are left out; the module group is still
  // empty and doesn't count.
  expect(isActive()).toBe(true)
  for (const choice of choicesOf('status')) choice.selected = true
  expect(isActive()).toBe(false)

  const [modules, , dates] = groups
  // Two taps on "today" leave it chosen: each tap first clears the whole group and then flips the
  // choice, so it goes from false to true both times.
  toggleChoice(dates, dates.choices[1])
  toggleChoice(dates, dates.choices[1])
  expect(timeFilter(dates.choices)).toEqual({ type: 'today' })
  expect(isActive()).toBe(true)
  reset()
  expect([timeFilter(dates.choices), filterMap(choicesOf('status'))]).toEqual([{ type: '_none' }, statuses])

  offer('module', [{ _id: 'a' }, { _id: 'b' }])
  // The group was taken out before offer filled it, but offer splices into the same array, so the
  // new choices are here. All begin selected; this tap turns "a" off, which travels as true.
  toggleChoice(modules, modules.choices[0])
  expect(filterMap(choicesOf('module'))).toEqual({ a: true, b: false })
})
