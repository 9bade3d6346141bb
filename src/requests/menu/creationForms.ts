import type { Component } from 'vue'
import type { Company } from '@/core/types'

/** Kinds that have a newer form only. */
const alwaysNewer = new Set(['question_and_answer', 'suggestion', 'change_manager', 'custom_vek'])
/** Kinds that have both; the company says which one its people get. */
const newerOnDemand = new Set([
  'overtime',
  'remoting',
  'mileage',
  'allowance',
  'expense',
  'sickness',
  'absence',
])
/** Classic forms of one page; the other kinds lead through steps. */
const pages: Record<string, string | undefined> = {
  expense: 'expenses-modal',
  mileage: 'mileage-modal',
  allowance: 'allowance-modal',
  vacation: 'vacation-modal',
  overtime: 'overtime-modal',
  remoting: 'remoting-modal',
  time_report: 'time_report-modal',
  shift_swap: 'shift_swap-modal',
}

const newerForm = 'requests/modals/view-request-modal'

/** The template in which a new request of the kind is filled in. */
export function creationForm(kind: string, company: Company | undefined): string {
  if (kind === 'sickness' && company?.vantrel_enabled) return 'requests/modals/vantrel-sickness-modal'
  if (alwaysNewer.has(kind)) return newerForm
  if (company?.parametrization.show_new_mobile_requests && newerOnDemand.has(kind)) return newerForm
  return pages[kind] ?? `requests/modals/${kind}`
}

const templates = import.meta.glob<{ default: Component }>([
  '../../templates/*-modal.vue',
  '../../templates/requests/modals/*.vue',
])

export const creationTemplate = (kind: string, company: Company | undefined) =>
  templates[`../../templates/${creationForm(kind, company)}.vue`]

/** A newer form makes its own record. */
export const isNewerForm = (kind: string, company: Company | undefined): boolean =>
  creationForm(kind, company) === newerForm

/** A kind whose form is not part of the app yet is not offered. */
export const hasCreationForm = (kind: string, company: Company | undefined): boolean =>
  creationTemplate(kind, company) !== undefined
