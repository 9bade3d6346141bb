import type { Component } from 'vue'
import type { Company } from '@/core/types'
import { factsOf, isShownByNewer } from '../kinds'

const newerForm = 'requests/modals/view-request-modal'

/** The template in which a new request of the kind is filled in. */
export function creationForm(kind: string, company: Company | undefined): string {
  if (kind === 'sickness' && company?.vantrel_enabled) return 'requests/modals/vantrel-sickness-modal'
  if (isShownByNewer(kind, company)) return newerForm
  return factsOf(kind).page ?? `requests/modals/${kind}`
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
