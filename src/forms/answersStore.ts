import { CallFailure } from '@/core/CallFailure'
import { ComponentCrudService } from '@/core/ComponentCrudService'
import { snapshotOf } from '@/core/dates'
import { storedOnce } from '@/core/lostAnswers'
import { isSame } from '@/held/carryEdits'
import type { AnswerMap, FormAnswers, FormRequestRecord } from './formTypes'

const requests = new ComponentCrudService<FormRequestRecord>('requests')
const forms = new ComponentCrudService<FormAnswers>('forms')

const newRecord = (request: FormRequestRecord, form: AnswerMap): FormAnswers => ({
  form,
  // Only whom it asks can answer it.
  employees_id: request.employees_id?.toString(),
  parent_request: request.parent_request,
  request_id: request._id,
  form_template_id: request.form_template_id,
  type: request.subtype,
  request_date: request.start,
  ...(request.portfolio_id && { portfolio_id: request.portfolio_id }),
  anonymous: request.anonymous,
})

/** How far earlier attempts have got; for whoever puts the form away and opens it again. */
export interface Progress {
  formId?: string
  /** Answers were sent, and nobody knows whether they have arrived. */
  isUncertain?: boolean
}

/**
 * Hands in the answers to one request: they are stored, and then the request is closed. Whatever fails on the way, the
 * next attempt goes on from there, so that there is one record of answers for each request.
 */
export function answersStoreOf(request: FormRequestRecord, before: Progress = {}) {
  let stored: FormAnswers | undefined
  const { formId = request.form_id } = before
  let { isUncertain = false } = before
  const id = request._id ?? ''

  async function findSent(): Promise<FormAnswers | undefined> {
    const [found] = [await forms.find({ request_id: id })].flat()
    return found?._id ? forms.detail(found._id) : undefined
  }
  const createdOnce = storedOnce(findSent)
  const closedOnce = storedOnce(async () => {
    const { status, form_id } = await requests.detail(id)
    return status !== 'pending' && form_id === stored?._id ? true : undefined
  })

  /** Somebody may have answered or withdrawn it elsewhere. */
  const isStillOpen = async () => (await requests.detail(id)).status === 'pending'

  return {
    /** The answers of an attempt that got no further than that. */
    async earlier(): Promise<AnswerMap | undefined> {
      if (formId) stored = await forms.detail(formId)
      else if (isUncertain) stored = await findSent()
      isUncertain = false
      // What changes is found by comparing with what is stored.
      return snapshotOf(stored?.form)
    },
    progress: (): Progress => ({ formId: stored?._id ?? formId, isUncertain }),

    async handIn(answers: AnswerMap): Promise<void> {
      const form = snapshotOf(answers)
      // Answers to a closed request would be counted, although it never takes them.
      if (!stored && !(await isStillOpen())) throw new CallFailure('overtaken')
      isUncertain = !stored
      stored ??= await createdOnce(() => forms.upsert(newRecord(request, form)))
      isUncertain = false
      if (!isSame(form, snapshotOf(stored.form))) stored = await forms.upsert({ ...stored, form })
      const closed = { ...request, form_id: stored._id }
      await closedOnce(async () => {
        await requests.upsert(closed, { action: 'close' })
        return true
      })
    },

    isStillOpen,
  }
}
