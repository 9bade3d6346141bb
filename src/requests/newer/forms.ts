import { defineAsyncComponent, type Component } from 'vue'
import type { Request } from '@/core/types'

type Forms = Record<string, Component | undefined>
const load = (form: () => Promise<{ default: Component }>) => defineAsyncComponent(form)

/** What is written in the same form as long as it can be changed. */
const sharedForms: Forms = {
  overtime: load(() => import('./fields/NewerOvertimeFields.vue')),
  mileage: load(() => import('./fields/NewerMileageFields.vue')),
  allowance: load(() => import('./fields/NewerAllowanceFields.vue')),
  expense: load(() => import('./fields/NewerTicketFields.vue')),
  sickness: load(() => import('./fields/SicknessFields.vue')),
  change_manager: load(() => import('./detail/ChangeManager.vue')),
}

/** By kind; an expense by its subtype, where that has a form of its own. */
const detailForms: Forms = {
  ...sharedForms,
  question_and_answer: load(() => import('./detail/QuestionAndAnswerRequestDetailForm.vue')),
  suggestion: load(() => import('./detail/SuggestionRequestDetailForm.vue')),
  shift_confirmation: load(() => import('./detail/ShiftConfirmationRequestDetailForm.vue')),
  remoting: load(() => import('./fields/NewerRemotingFields.vue')),
  absence: load(() => import('./detail/AbsenceRequestDetailForm.vue')),
  custom_vek: load(() => import('./detail/CustomVek.vue')),
}

export const detailForm = ({ type, subtype = '' }: Request): Component | undefined =>
  (type === 'expense' ? detailForms[subtype] : undefined) ?? detailForms[type]

/** By the kind that was picked from the menu. */
export const creationForms: Forms = {
  ...sharedForms,
  question_and_answer: load(() => import('./creation/QuestionAndAnswerRequestCreationForm.vue')),
  suggestion: load(() => import('./creation/SuggestionRequestCreationForm.vue')),
  remoting: load(() => import('./creation/RemotingRequestCreationForm.vue')),
  absence: load(() => import('./creation/AbsenceRequestCreationForm.vue')),
  custom_vek: load(() => import('./fields/VekFields.vue')),
}
