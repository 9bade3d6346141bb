import { defineAsyncComponent, type Component } from 'vue'
import type { Request } from '@/core/types'

type Forms = Record<string, Component | undefined>
const load = (form: () => Promise<{ default: Component }>) => defineAsyncComponent(form)

const ChangeManager = load(() => import('./detail/ChangeManager.vue'))

/** By kind; an expense by its subtype, where that has a form of its own. */
const detailForms: Forms = {
  question_and_answer: load(() => import('./detail/QuestionAndAnswerRequestDetailForm.vue')),
  suggestion: load(() => import('./detail/SuggestionRequestDetailForm.vue')),
  overtime: load(() => import('./detail/OvertimeRequestDetailForm.vue')),
  shift_confirmation: load(() => import('./detail/ShiftConfirmationRequestDetailForm.vue')),
  remoting: load(() => import('./detail/RemotingRequestDetailForm.vue')),
  mileage: load(() => import('./detail/MileageRequestDetailForm.vue')),
  allowance: load(() => import('./detail/AllowanceRequestDetailForm.vue')),
  expense: load(() => import('./detail/ExpenseTicketRequestDetailForm.vue')),
  sickness: load(() => import('./detail/SicknessRequestDetailForm.vue')),
  absence: load(() => import('./detail/AbsenceRequestDetailForm.vue')),
  change_manager: ChangeManager,
  custom_vek: load(() => import('./detail/CustomVek.vue')),
}

export const detailForm = ({ type, subtype = '' }: Request): Component | undefined =>
  (type === 'expense' ? detailForms[subtype] : undefined) ?? detailForms[type]

/** By the kind that was picked from the menu. */
export const creationForms: Forms = {
  question_and_answer: load(() => import('./creation/QuestionAndAnswerRequestCreationForm.vue')),
  suggestion: load(() => import('./creation/SuggestionRequestCreationForm.vue')),
  overtime: load(() => import('./creation/OvertimeRequestCreationForm.vue')),
  remoting: load(() => import('./creation/RemotingRequestCreationForm.vue')),
  sickness: load(() => import('./creation/SicknessRequestCreationForm.vue')),
  absence: load(() => import('./creation/AbsenceRequestCreationForm.vue')),
  custom_vek: load(() => import('./creation/CustomVekRequestCreationForm.vue')),
  mileage: load(() => import('./creation/MileageRequestCreationForm.vue')),
  allowance: load(() => import('./creation/AllowanceRequestCreationForm.vue')),
  expense: load(() => import('./creation/ExpenseTicketRequestCreationForm.vue')),
  change_manager: ChangeManager,
}
