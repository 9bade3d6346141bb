/*
 * Turns a short table of samples into linked records: templates, requests that ask somebody to
 * fill one in, and the answers given. Ids are derived from owner and form name, so request and
 * answers can point at each other before either is stored. Times follow from `now`, so the samples
 * keep their distance from the present day.
 */
import { madrid, workingDay } from '../clock.ts'
import { idOf } from '../ids.ts'
import { approversOf, memberByEmail } from '../sample/approvers.ts'
import { companyId, employeeId } from '../sample/ids.ts'
import type { StoredRecord } from '../store.ts'
import { formTemplateId, formTemplateRecords } from './sampleTemplates.ts'

interface FormSample {
  owner: string
  subtype: 'survey' | 'test' | 'evaluation'
  template: string
  name: string
  /** Its working day, counted from today. */
  day: number
  /**
   * Left out, the request counts as pending. The samples that are done carry answers, the canceled
   * one does not.
   */
  status?: 'done' | 'canceled'
  answers?: Record<string, unknown>
  anonymous?: boolean
}

const ana = 'ana.ruiz'
const hugo = 'hugo.santos'
/**
 * Spread first in a sample, so that a `name` given after it replaces the common one.
 */
const climate = { subtype: 'survey', template: 'climate', name: 'Encuesta de clima laboral' } as const
const safety = { subtype: 'test', template: 'safety', name: 'Prevención de riesgos en planta' } as const

/**
 * One owner must not have two samples of the same name, as their request ids would be equal. That
 * is why the second safety test of `ana.ruiz` is called a "repaso".
 */
const samples: FormSample[] = [
  { ...climate, owner: ana, day: -1 },
  { ...safety, owner: ana, day: -2 },
  {
    ...safety,
    owner: ana,
    name: 'Prevención de riesgos: repaso',
    day: -50,
    status: 'done',
    answers: { exit: 'b', gear: { a: true, b: true, c: true, d: false }, extinguisher: 'b' },
  },
  {
    owner: ana,
    subtype: 'evaluation',
    template: 'talk',
    name: 'Evaluación del semestre',
    day: -70,
    status: 'done',
    answers: { best: 'La auditoría de mayo', help: '', grade: 4 },
  },
  { ...climate, owner: hugo, day: -1, anonymous: true },
  { ...climate, owner: hugo, name: 'Encuesta del comedor', day: -30, status: 'canceled' },
  { ...safety, owner: 'omar.benali', day: -2 },
  {
    ...safety,
    owner: 'carmen.soto',
    day: -2,
    status: 'done',
    answers: { exit: 'b', gear: { a: true, b: true, c: false, d: true }, extinguisher: 'c' },
  },
]

/** The forms of the first sample company, who was asked to answer them, and what some have answered. */
export function formRecords(now: Date) {
  const records = {
    form_templates: formTemplateRecords(),
    forms: [] as StoredRecord[],
    requests: [] as StoredRecord[],
  }
  for (const { owner, subtype, template, name, day, status, answers, anonymous } of samples) {
    const email = `${owner}@miravalle.example`
    const start = madrid(workingDay(now, day))
    // `form_id` stays undefined without answers, and this is how an unanswered request is told
    // from an answered one.
    const request = {
      _id: idOf(`form request:${owner}:${name}`),
      type: 'form',
      subtype,
      name,
      status: status ?? 'pending',
      start,
      anonymous,
      form_template_id: formTemplateId(template),
      form_id: answers && idOf(`form:${owner}:${name}`),
      companies_id: companyId('miravalle'),
      employees_id: employeeId('miravalle', email),
      related_employees_id: approversOf(memberByEmail(email)),
      involved_employees_id: [],
      escalated_employees_id: [],
      documents: [],
      data: {},
      bpm_history: [{ ts: start, by: 'rosa.camino@miravalle.example', action: { name: 'create' } }],
    }
    records.requests.push(request)
    // The eight samples give eight requests but three answer records. Past this line `answers` is
    // set, so `form_id` is too, which the `!` below relies on.
    if (!answers) continue
    records.forms.push({
      _id: request.form_id!,
      form: answers,
      employees_id: request.employees_id,
      request_id: request._id,
      form_template_id: request.form_template_id,
      type: subtype,
      request_date: start,
    })
  }
  return records
}
