/*
 * Decides who may read and change a task, and moves it from status to status. A write goes through
 * beforeSave, which holds the incoming task against the stored one, demands the right for each
 * changed field it watches and then, for an action, checks the right and the current status of
 * that step. Rights are judged on the stored record, not on the one sent in. Starting a task also
 * saves the requests it asks for and links them to it.
 */
import { taskFormId } from '../forms/sampleTemplates.ts'
import { Refusal } from '../httpErrors.ts'
import type { Call } from '../protocol/call.ts'
import { queryList } from '../protocol/listQuery.ts'
import type { ResourceRules } from '../protocol/rules.ts'
import { idList, parts, type StoredRecord } from '../store.ts'
import { taskAccess, type TaskPermissions } from './taskAccess.ts'
import { listTasks } from './taskList.ts'

interface Step {
  status: string
  needs: keyof TaskPermissions
  /**
   * Statuses from which the step may be taken; from another one it is refused with 409.
   */
  from: string[]
}

const open = ['to_do', 'in_progress']
/**
 * The type admits undefined so that an unknown action has to be handled. A task can be closed
 * straight from to_do, without being started.
 */
const steps: Record<string, Step | undefined> = {
  start: { status: 'in_progress', needs: 'edit', from: ['to_do'] },
  close: { status: 'done', needs: 'finish', from: open },
  cancel: { status: 'canceled', needs: 'cancel', from: open },
  reopen: { status: 'to_do', needs: 'reopen', from: ['done', 'canceled'] },
}

/** What a plain save may change, and the right that each takes. */
const editable: Record<string, keyof TaskPermissions> = {
  begin_date: 'edit',
  due_date: 'edit',
  functional_roles: 'reassign',
  comments: 'comment',
}

export const taskRules: ResourceRules = {
  list: listTasks,
  mayRead: (task, call) => task.type === 'process' || taskAccess(call)(task) !== undefined,
  // Processes are not written here: their status and count are worked out from their tasks when
  // they are listed.
  mayWrite: (task) => task.type === 'task',
  present: (task, call) => presentTask(task, call),
  derived: ['permissions', 'process_name', 'task_count'],
  beforeSave(task, call, action = 'save') {
    const stored = call.state.store.find('human_tasks', task._id)
    if (!stored) throw new Refusal(400, { err: 'tasks_are_planned_elsewhere' })
    const rights = taskAccess(call)(stored)
    const demand = (right: keyof TaskPermissions) => {
      if (!rights?.[right]) throw new Refusal(403, { err: 'forbidden', right })
    }
    // Missing and null count as the same value. The comparison is by text, so roles sent in
    // another order are a change and take the reassign right.
    for (const [field, right] of Object.entries(editable)) {
      if (JSON.stringify(stored[field] ?? null) !== JSON.stringify(task[field] ?? null)) demand(right)
    }
    // A plain save keeps the stored status, whatever the caller sent; the status moves through the
    // steps below.
    if (action === 'save') return { ...task, status: stored.status }
    const step = steps[action]
    if (!step) throw new Refusal(400, { err: 'bad_action', action })
    // The right is checked before the status, so a caller who lacks it gets 403 even where the
    // step would not fit.
    demand(step.needs)
    if (!step.from.includes(String(stored.status))) {
      throw new Refusal(409, { err: 'bad_status', status: stored.status })
    }
    const moved = { ...task, status: step.status }
    // Comes last because it writes to the store: a refused start must leave no requests behind.
    return action === 'start' ? sendRequests(moved, call) : moved
  },
}

export const taskTemplateRules: ResourceRules = {
  list: (call) =>
    queryList(
      call.state.store
        .list('human_task_templates')
        .filter(({ companies_id }) => companies_id === call.companyId),
      call.params,
    ),
}

/** A task as the caller gets it. */
function presentTask(task: StoredRecord, call: Call): StoredRecord {
  return task.type === 'task' ? { ...task, permissions: taskAccess(call)(task) } : task
}

/** Whoever starts a task sends what it asks for to the person whom it is about. */
function sendRequests(task: StoredRecord, { state, companyId }: Call): StoredRecord {
  // Two signature templates make two pending requests, and the task gets one entry for each,
  // holding the new request's id.
  const sent = parts(task, 'request_templates').map(({ name, type }) => {
    const request = state.store.save('requests', {
      _id: state.store.newId(),
      type,
      ...(type === 'form' && { subtype: 'survey', name, form_template_id: taskFormId }),
      status: 'pending',
      companies_id: companyId,
      employees_id: idList(task.employees_id)[0],
      related_employees_id: [],
      documents: [],
      data: { startDate: state.now().toISOString(), subject: name },
    })
    return { type, status: 'pending', shortDesc: name, related_requests_id: [request._id] }
  })
  // Earlier entries stay in front, so a task that is reopened and started again keeps its links to
  // the first requests.
  return sent.length ? { ...task, requests: [...parts(task, 'requests'), ...sent] } : task
}
