import type { BackendRecord, Request } from '@/core/types'

/** By the key of the question. */
export type AnswerMap = Record<string, unknown>

export interface FormCondition {
  /** The key of the question whose answer is tested. */
  field?: string
  comparison?: string
  value?: unknown
}

/** Under "and" and "or" the conditions are rules themselves; under any other operator the first one is tested. */
export interface FormRule {
  operator?: string
  conditions?: (FormRule | FormCondition)[]
  /** The key of the element that comes next, or "end". */
  to?: string
}

export interface FormChoice {
  label: string
  value: string
}

export interface FormElement {
  key?: string
  type?: string
  /** The question; of `rich-text` the markup. */
  name?: string
  options?: {
    required?: boolean
    readonly?: boolean
    min?: number | null
    max?: number | null
    /** Of a `select`: any number of choices. */
    multiple?: boolean
    options?: FormChoice[]
  }
  logic?: FormRule[]
  /** A group: its elements stand in its place. */
  form?: FormElement[]
}

export interface FormMarking {
  correct_answers?: Record<string, unknown>
  answers_points?: Record<string, number | undefined>
  config?: { score_per_question?: number }
}

export interface FormTemplate extends BackendRecord {
  form?: FormElement[]
  /** Only a test has it. */
  answers?: FormMarking
}

export interface FormAnswers extends BackendRecord {
  form: AnswerMap
  employees_id?: string
  parent_request?: unknown
  request_id?: string
  form_template_id?: string
  type?: string
  request_date?: Date
  portfolio_id?: string
  anonymous?: boolean
}

/** The request to answer a form: a survey, a test or an evaluation. */
export interface FormRequestRecord extends Request {
  name?: string
  form_template_id?: string
  /** The stored answers. */
  form_id?: string
  anonymous?: boolean
  parent_request?: unknown
  portfolio_id?: string
}
