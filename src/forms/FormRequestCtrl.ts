import { computed, ref, shallowRef } from 'vue'
import { ComponentCrudService } from '@/core/ComponentCrudService'
import { isItMe } from '@/core/people'
import { i18n } from '@/l10n/translator'
import { nameOfValue } from '@/l10n/valueNames'
import { formElementsOf } from './formLogic'
import type { FormAnswers, FormRequestRecord, FormTemplate } from './formTypes'

const requests = new ComponentCrudService<FormRequestRecord>('requests')
const forms = new ComponentCrudService<FormAnswers>('forms')
const templates = new ComponentCrudService<FormTemplate>('form_templates')

/** What the screen of a survey, test or evaluation knows: the request, and once it is answered what was answered. */
export function FormRequestCtrl(requestId: string) {
  const request = shallowRef<FormRequestRecord>()
  const answered = shallowRef<{ form: FormAnswers; template: FormTemplate }>()
  const isLoading = ref(false)
  const hasFailed = ref(false)

  async function loadRequest(): Promise<void> {
    if (isLoading.value) return
    isLoading.value = true
    hasFailed.value = false
    try {
      const record = (request.value = await requests.detail(requestId))
      if (!record.form_id) return
      const form = await forms.detail(record.form_id)
      const template = await templates.detail(record.form_template_id ?? '', { request_id: requestId })
      answered.value = { form, template }
    } catch (failure) {
      console.error('err', failure)
      hasFailed.value = true
    } finally {
      isLoading.value = false
    }
  }
  void loadRequest()

  const isPending = computed(() => request.value?.status === 'pending')
  const canAnswer = computed(() => isItMe(request.value?.employees_id))
  const formElements = computed(() => formElementsOf(answered.value?.template, answered.value?.form.form))

  return {
    request,
    answered,
    isLoading,
    hasFailed,
    loadRequest,
    isPending,
    canAnswer,
    formElements,
    /** Only tests have points. */
    shouldShowResultButton: computed(
      () => Boolean(answered.value?.template.answers) && request.value?.status === 'done',
    ),
    requestType: computed(() => nameOfValue('common', request.value?.subtype, i18n.t)),
    requestName: computed(() => request.value?.name || i18n.t('surveys.answer-survey')),
  }
}
