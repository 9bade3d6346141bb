import { computed, onScopeDispose, reactive, ref, shallowRef } from 'vue'
import { callFailure } from '@/core/CallFailure'
import { ComponentCrudService } from '@/core/ComponentCrudService'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { keepWritten, takeWritten } from '@/held/unsent'
import { i18n } from '@/l10n/translator'
import { leaveField } from '@/widgets/fields/leaveField'
import { showErrorMessage, showErrorToast, showSuccessToast } from '@/widgets/messages/toasts'
import { isFilled, validateFormAnswer } from './answerRules'
import { answersStoreOf, type Progress } from './answersStore'
import { formElementsOf } from './formLogic'
import type { AnswerMap, FormElement, FormRequestRecord, FormTemplate } from './formTypes'

const templates = new ComponentCrudService<FormTemplate>('form_templates')

/** What had been answered when the form closed without having been sent. */
interface Draft {
  answers: AnswerMap
  index: number
  progress: Progress
}

/** Leads through the questions of a form, one at a time, and hands in the answers. */
export function FormModalCtrl(request: FormRequestRecord, onClosed: () => void) {
  const purpose = `form ${request._id}`
  const draft = takeWritten(purpose) as Draft | undefined
  const store = answersStoreOf(request, draft?.progress)

  const template = shallowRef<FormTemplate>()
  const answers = reactive<AnswerMap>(draft?.answers ?? {})
  const position = ref(draft?.index ?? 0)
  const hasFailed = ref(false)
  const isSending = ref(false)

  let isOver = false
  const forget = keepWritten(purpose, (): Draft | undefined =>
    isOver || !Object.keys(answers).length
      ? undefined
      : { answers, index: position.value, progress: store.progress() },
  )
  onScopeDispose(() => forget('keep'))

  async function loadForm(): Promise<void> {
    hasFailed.value = false
    try {
      const [loaded, earlier] = await Promise.all([
        templates.detail(request.form_template_id ?? ''),
        store.earlier(),
      ])
      if (!draft) Object.assign(answers, earlier)
      template.value = loaded
    } catch (failure) {
      console.error('err', failure)
      hasFailed.value = true
    }
  }
  void loadForm()

  const formElements = computed(() => formElementsOf(template.value, answers))
  /** An answer can take questions away again, also those that one has come past. */
  const index = computed(() => Math.min(position.value, formElements.value.length))
  const element = computed<FormElement | undefined>(() => formElements.value[index.value])

  const isValid = (one: FormElement) => validateFormAnswer(one, answers)
  const mustBeValid = (one: FormElement) =>
    Boolean(one.options?.required) || one.type === 'rich-text' || isFilled(one, answers)

  const next = () => void (position.value = index.value + 1)
  const back = () => void (position.value = index.value - 1)

  async function hasBeenClosedElsewhere(failure: unknown): Promise<boolean> {
    const { reason } = callFailure(failure)
    if (reason !== 'refused') return reason === 'overtaken'
    return !(await store.isStillOpen().catch(() => true))
  }

  /** `close` puts the form away. */
  async function sendForm(close: () => void): Promise<void> {
    if (isSending.value) return
    isSending.value = true
    showLoading()
    const end = () => {
      isOver = true
      onClosed()
      close()
    }
    try {
      await leaveField()
      await store.handIn(answers)
      showSuccessToast('bottom')
      end()
    } catch (failure) {
      if (await hasBeenClosedElsewhere(failure)) {
        showErrorMessage(i18n.t('toasts.changed_meanwhile'))
        end()
      } else showErrorToast()
    } finally {
      isSending.value = false
      hideLoading()
    }
  }

  return {
    template,
    answers,
    hasFailed,
    isSending,
    loadForm,
    formElements,
    index,
    element,
    isValid,
    mustBeValid,
    /** Enter goes on as the button does. */
    onEnter: (one: FormElement) => void (isValid(one) && next()),
    next,
    back,
    sendForm,
  }
}
