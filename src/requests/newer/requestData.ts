import { computed, type ComputedRef } from 'vue'
import type { Request, RequestAction, RequestData } from '@/core/types'
import { canEdit } from './ownership'

/** A form changes the request that its view holds, in place. */
export interface RequestForm {
  modelValue: Request
}

/**
 * What a form may ask its view for. The view listens to all of it, whichever form it shows, so each form declares it
 * all. A field that is left asks for a save; only the view of a stored request heeds it.
 */
export interface FormEvents {
  save: [action: RequestAction]
  'open-project-modal': []
  'pick-expense-coin': []
  'open-expense-type-modal': []
  'open-tax-lines-modal': []
  'open-absence-type-modal': []
  'update:modelValue': [request: Request]
}

export const useRequestData = (form: RequestForm): ComputedRef<RequestData> =>
  computed(() => (form.modelValue.data ??= {}))

export const useIsLocked = (form: RequestForm): ComputedRef<boolean> =>
  computed(() => !canEdit(form.modelValue))
