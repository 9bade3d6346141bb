import type { BackendRecord, Request, RequestComment } from '@/core/types'

export type TaskStatus = 'to_do' | 'in_progress' | 'done' | 'canceled'
/** What moves a task on; the backend answers with the status that follows. */
export type TaskAction = 'save' | 'start' | 'close' | 'cancel' | 'reopen'

/** A module of the company's, such as its onboarding. */
export interface PortfolioTemplate extends BackendRecord {
  _id: string
  name?: string
}

/** One run of a module, as a rule about one person. */
export interface HumanProcess extends BackendRecord {
  _id: string
  name?: string
  employees_id?: string[]
  task_count?: { total?: number }
}

export interface TaskPermissions {
  edit?: boolean
  comment?: boolean
  reassign?: boolean
  cancel?: boolean
  finish?: boolean
  reopen?: boolean
}

/** What a started task has sent; one link may stand for the requests of many people. */
export interface TaskRequestLink {
  type: string
  status?: string
  shortDesc?: string
  related_requests_id?: string[]
}

/** Held on its screen, saved and given files like a request. */
export interface HumanTask extends Request {
  _id: string
  type: 'task'
  name?: string
  /** Markup. */
  description?: string
  status: TaskStatus
  begin_date?: Date | null
  due_date?: Date | null
  /** Whom it is about. */
  employees_id?: string[]
  /** Who has to do it. */
  functional_roles?: string[]
  permissions?: TaskPermissions
  /** What it will send once it is started. */
  request_templates?: { name?: string }[]
  requests?: TaskRequestLink[]
  comments?: RequestComment[] | null
  process_id?: string
  process_name?: string
}
