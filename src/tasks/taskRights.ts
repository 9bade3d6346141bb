import type { HumanTask, TaskAction, TaskStatus } from './taskTypes'

export const isOver = ({ status }: Pick<HumanTask, 'status'>) => status === 'done' || status === 'canceled'

/** What the user may do with the task now. */
export function taskRights(task: Pick<HumanTask, 'status' | 'permissions' | 'request_templates'>) {
  const { edit, comment, reassign, cancel, finish, reopen } = task.permissions ?? {}
  const open = !isOver(task)
  return {
    canEdit: open && Boolean(edit),
    canComment: open && Boolean(comment),
    canReassign: open && Boolean(reassign),
    canCancel: open && Boolean(cancel),
    canFinish: open && Boolean(finish),
    canReopen: !open && Boolean(reopen),
    /** What the task asks for is sent by its start; it can't be finished before. */
    shouldStart:
      open && Boolean(edit) && task.status !== 'in_progress' && Boolean(task.request_templates?.length),
  }
}
export type TaskRights = ReturnType<typeof taskRights>

/** A task takes part in a bulk action only where the user may do both of them. */
export const isSelectable = (task: Pick<HumanTask, 'status' | 'permissions'>): boolean =>
  !isOver(task) && Boolean(task.permissions?.cancel && task.permissions.finish)

/** A step that the status picker offers, named by the status to which it leads. */
interface StatusStep {
  leadsTo: TaskStatus
  action: TaskAction
}

/** In the order of the picker. */
export function statusSteps(task: Pick<HumanTask, 'status'>, rights: TaskRights): StatusStep[] {
  const steps: [boolean, TaskStatus, TaskAction][] = [
    [rights.canEdit && task.status !== 'in_progress', 'in_progress', 'start'],
    [rights.canEdit && rights.canFinish, 'done', 'close'],
    [rights.canEdit && rights.canCancel, 'canceled', 'cancel'],
    [rights.canReopen, 'to_do', 'reopen'],
  ]
  return steps.flatMap(([isOffered, leadsTo, action]) => (isOffered ? [{ leadsTo, action }] : []))
}
