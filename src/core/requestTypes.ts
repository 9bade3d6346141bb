import type { FlexPaymentHolder } from './flexPaymentTypes'
import type { SwapLeg } from './shiftSwapTypes'
import type { BackendRecord, CodeRow, DocumentEntry, Employee } from './types'

/** The workflow step that a save carries; "save" itself only stores. */
export type RequestAction =
  | 'save'
  | 'close'
  | 'validate'
  | 'reject'
  | 'cancel'
  | 'cancel_approved'
  | 'accept_cancellation'
  | 'reject_cancellation'
  | 'reopen'
  | 'sign'
  | 'change'
  | 'close_employee'

export interface RequestComment {
  message: string
  user?: string
  firstName?: string
  lastName?: string
  lastName2?: string
  employee_id?: string
  /** Only the classic screens write it; with it goes a `date` that is a true instant. */
  role?: string
  date: Date | string
}

/** Something that the signer of a document has to fill in. */
export interface DocumentAnnotation {
  type: string
  fieldName?: string
  value?: string
  notes?: string
  required?: boolean
}

export interface RequestDocument extends DocumentEntry {
  label?: string
  group?: string
  /** In bytes; 0 where the signed version could not be made. */
  file_length?: number
  annotations?: DocumentAnnotation[]
  /** An approver's judgement. */
  status?: 'validated' | 'rejected'
}

export interface HistoryEntry {
  ts: Date | string
  /** Of the person who acted; empty when it was the system. */
  by?: string
  action?: { name: string }
}

export interface TaxLine {
  tax_rate?: number | null
  tax_base?: number | null
  tax_amount?: number | null
}

/** A code as the newer forms store it, or the whole row as the classic ones do. */
export type StoredCode = string | CodeRow

export interface VacationFraction {
  numerator: number
  denominator: number
  range?: 'first' | 'second'
}

/** The fields of all kinds; a kind's own screens know which of them it has. */
export interface RequestData {
  date?: Date
  startDate?: Date | null
  endDate?: Date | null
  startTime?: Date | null
  endTime?: Date | null
  comments?: RequestComment[] | null
  description?: string
  approved?: boolean
  project?: string
  amount?: number | string | null
  currency?: string
  absence_type?: string
  relationship?: StoredCode
  address?: { state?: StoredCode; city?: string }
  new_address?: { country?: string; state?: string; city?: string; street?: string }
  has_amount?: boolean
  sickness_type?: StoredCode | null
  accident_date?: Date | null
  event_type?: string | null
  collegiate_number?: string
  hospital_province?: string | null
  sick_fit_work_cause_id?: string | null
  relapse?: boolean
  expense_type?: string | null
  merchant?: string
  merchant_id?: string
  invoice_id?: string
  payed_with_corporate_card?: boolean
  tax_lines?: TaxLine[]
  mileage?: number | null
  amount_per_km?: number | null
  num_days?: number | null
  overnight?: boolean
  is_overnight?: boolean
  overtime_type?: string
  time_report_project?: string
  question?: string
  answer?: string
  title?: string
  /** Of a certified delivery. */
  subject?: string
  body?: string
  old_account?: string
  new_account?: string
  /** Of flexible pay: true ends a product in force, false changes it, and a first request has none. */
  disable?: boolean
  holders?: FlexPaymentHolder[]
  [field: string]: unknown
}

export interface Request extends BackendRecord {
  type: string
  subtype?: string
  status?: string
  /** A list for shift swaps, which belong to several people. */
  employees_id?: string | string[]
  employees?: Employee | Employee[]
  related_employees_id?: string[]
  related_employees?: Employee[]
  involved_employees_id?: string[]
  involved_employees?: Employee[]
  escalated_employees_id?: string[]
  escalated_employees?: Employee[]
  documents?: RequestDocument[]
  documents_references?: unknown[]
  bpm_history?: HistoryEntry[]
  /** The e-mail addresses of those who have approved already. */
  vote_chain?: string[]
  /** Keyed by the number of the approval level. */
  approval_map?: { done?: Record<string, unknown> }
  current_policy?: { admin_rules?: boolean; flow_id?: string }
  mobile_step?: number
  /** Of a signature that the backend is to make once more. */
  retry?: boolean
  remotingType?: 'days' | 'hours'
  manager_email?: string
  /** Half a day off. */
  fraction?: VacationFraction
  subtype_id?: string
  extra_hours_detail?: Record<string, unknown>
  flex_payment?: { name?: string; min_amount?: number; max_amount?: number }
  start?: Date
  end?: Date
  swap?: unknown[]
  swap_type?: string
  swaps?: SwapLeg[]
  /** Of an exchange of shifts: who has agreed so far. */
  accepted_by_employees?: { employees_id: string }[]
  /** A sick-leave report in one customer's own form. */
  vantrel?: boolean
  /** The user has seen the conflicts and wants it stored all the same. */
  force_conflict?: boolean
  data?: RequestData

  // Written by the backend for the lists.
  is_own?: boolean
  startDate?: Date
  endDate?: Date
  shortDesc?: string
  shortDesc2?: string
  longDesc?: string
  mobileDesc?: string
}
