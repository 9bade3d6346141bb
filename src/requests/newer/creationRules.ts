import type { CompanyParametrization, Request, RequestData } from '@/core/types'
import { taxesMatchTotal } from '@/expenses/taxLines'
import { endsBeforeItBegins, hasInvalidSpan, spanModeOf } from '../rules/daysOrHours'
import { lacksProject } from '../rules/neededProject'
import { openProjects } from './fields/openProjects'

/** Absent, empty, 0 and what is no number all count as missing. */
const lacks = (record: object, ...fields: string[]) =>
  fields.some((field) => !(record as Record<string, unknown>)[field])

const emailPattern = /^[^\s@]+@([^\s@.]+\.)+[^\s@.]{2,}$/

type Settings = Partial<CompanyParametrization>
type Check = (data: RequestData, request: Request, settings: Settings) => boolean

const isTicketIncomplete: Check = (data, _request, { expense_report }) =>
  lacks(data, 'amount', 'expense_type', 'currency', 'startDate') ||
  Boolean(expense_report && lacks(data, 'merchant_id', 'invoice_id')) ||
  !taxesMatchTotal(data)

const isAbsenceIncomplete: Check = ({ absence_type, startDate, endDate, startTime, endTime }, request) =>
  !absence_type || !startDate || (startTime ? !endTime : !endTime && !endDate) || endsBeforeItBegins(request)

const incomplete: Record<string, Check | undefined> = {
  remoting: (data, request) =>
    (spanModeOf(request) === 'hours'
      ? lacks(data, 'startDate', 'startTime', 'endTime')
      : lacks(data, 'startDate', 'endDate')) || endsBeforeItBegins(request),
  // It may still say nothing, as the blank does.
  overtime: (data) => lacks(data, 'startDate', 'startTime', 'endTime') || data.endTime! < data.startTime!,
  expense: isTicketIncomplete,
  allowance: (data) => lacks(data, 'num_days', 'startDate', 'location') || Number(data.num_days) < 0,
  mileage: (data) => lacks(data, 'mileage', 'startDate') || Number(data.mileage) < 0,
  absence: isAbsenceIncomplete,
  change_manager: (_data, request) =>
    lacks(request, 'employees_id') || !emailPattern.test(request.manager_email ?? ''),
  custom_vek: hasInvalidSpan,
}

/** A request with pictures is stored by the first of them, so it has to say something by then. */
const tooEarlyForPictures: Record<string, Check | undefined> = {
  question_and_answer: (data) => lacks(data, 'question'),
  suggestion: (data) => lacks(data, 'title', 'description'),
  sickness: (data, _request, { disable_sickness_type }) =>
    lacks(data, 'startDate', 'endDate', ...(disable_sickness_type ? [] : ['sickness_type'])),
  expense: isTicketIncomplete,
  absence: isAbsenceIncomplete,
}

const checking =
  (checks: typeof incomplete) =>
  (kind: string, request: Request, settings: Settings = {}): boolean =>
    checks[kind]?.(request.data ?? {}, request, settings) ?? false

/** Whether something is still missing that a new request of the kind cannot be sent without. */
export const isIncomplete = checking(incomplete)
export const isTooEarlyForPictures = checking(tooEarlyForPictures)

/** The same for the form that new and stored requests share, in which a kilometre may need a project. */
export function hasFaultsInSharedForm(request: Request): boolean {
  const { type, subtype } = request
  if (type === 'remoting' || type === 'custom_vek') return isIncomplete(type, request)
  if (subtype !== 'mileage') return false
  return isIncomplete('mileage', request) || lacksProject(request, openProjects(request))
}
