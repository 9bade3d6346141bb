/*
 * Turns short samples of processes into full records: modules, processes, their tasks, and the
 * requests that begun tasks have sent. For each company taskRecords first adds the modules and
 * then calls addProcess, which walks the module's plan step by step and appends to the shared
 * lists. How far a process has come is a single number, from which statusAt derives the state of
 * each task. Dates are offsets from today, so the samples keep their distance from the present.
 * Ids come from names and logins, so other code can compute them without a lookup.
 */
import { dayFrom } from '../clock.ts'
import { taskFormId } from '../forms/sampleTemplates.ts'
import { idOf } from '../ids.ts'
import { companyId, employeeId } from '../sample/ids.ts'
import { emailOf, type CompanyKey } from '../sample/roster.ts'
import type { StoredRecord } from '../store.ts'
import { roleId } from './functionalRoles.ts'
import { logisticsPlans, plans, type TaskPlan } from './taskPlans.ts'

interface ProcessSample {
  /**
   * Must match a key of the company's plans, capitals included: one company has 'Onboarding', the
   * other 'onboarding'.
   */
  module: string
  /** The person's login. */
  about: string
  name: string
  /** Its day, counted from today. */
  day: number
  /** How many of its tasks are finished; the next one has been begun. */
  finished: number
  /**
   * How many tasks are canceled, counted back from the last one.
   */
  canceled?: number
}

const processes: ProcessSample[] = [
  { module: 'Onboarding', about: 'nadia.haddad', name: 'Incorporación de Nadia', day: 0, finished: 2 },
  { module: 'Onboarding', about: 'omar.benali', name: 'Incorporación de Omar', day: -6, finished: 4 },
  { module: 'Onboarding', about: 'marc.roca', name: 'Incorporación de Marc', day: 7, finished: 0 },
  { module: 'Onboarding', about: 'irene.castro', name: 'Incorporación de Irene', day: -20, finished: 6 },
  { module: 'Onboarding', about: 'alba.molina', name: 'Incorporación de Alba', day: -45, finished: 8 },
  {
    module: 'Offboarding',
    about: 'isabel.montero',
    name: 'Baja voluntaria de Isabel',
    day: -20,
    finished: 3,
  },
  {
    module: 'Offboarding',
    about: 'sergio.blanco',
    name: 'Jubilación de Sergio',
    day: 25,
    finished: 0,
    canceled: 1,
  },
  { module: 'CAMBIO DE PUESTO', about: 'ana.ruiz', name: 'Ana, de analista a técnica', day: 2, finished: 1 },
  { module: 'CAMBIO DE PUESTO', about: 'javier.moreno', name: 'Javier, jefe de turno', day: 14, finished: 0 },
  { module: 'Seguridad en planta', about: 'carmen.soto', name: 'Inspección anual', day: 1, finished: 0 },
]

const logistics: ProcessSample[] = [
  { module: 'onboarding', about: 'ruben.gallego', name: 'Incorporación al almacén', day: -1, finished: 0 },
]

/** Ids grow with the time of making, as the lists expect that come in pages. */
const growingId = (place: number, of: string) =>
  (0x60000000 + place).toString(16) + idOf(`human_task:${of}:${place}`).slice(8)

/**
 * The login alone makes the id, so a person can be the subject of only one process; a second would
 * get the same id.
 */
export const processId = (about: string): string => idOf(`process:${about}`)
export const moduleId = (company: CompanyKey, name: string): string => idOf(`module:${company}:${name}`)

/**
 * The day is written at midnight with a "Z" and is not converted from local time. commentsOf
 * relies on the exact text T00:00 to put in its own hour.
 */
const wallClock = (now: Date, day: number) => `${dayFrom(now, day)}T00:00:00.000Z`

interface TaskRecords {
  human_task_templates: StoredRecord[]
  human_tasks: StoredRecord[]
  requests: StoredRecord[]
}

/** Modules, their processes, the tasks of these, and what the tasks have sent already. */
export function taskRecords(now: Date): TaskRecords {
  // One collector for both companies: addProcess returns nothing and adds to these lists.
  const records: TaskRecords = { human_task_templates: [], human_tasks: [], requests: [] }
  const companies = [
    { company: 'miravalle', modules: plans, started: processes },
    { company: 'logistica', modules: logisticsPlans, started: logistics },
  ] as const
  for (const { company, modules, started } of companies) {
    for (const name of Object.keys(modules)) {
      records.human_task_templates.push({
        _id: moduleId(company, name),
        type: 'portfolio',
        companies_id: companyId(company),
        name,
      })
    }
    // The module's name selects the plan. A name that is missing there would leave no plan to
    // walk, and addProcess would throw.
    for (const process of started) addProcess(records, company, process, modules[process.module], now)
  }
  return records
}

function addProcess(
  records: TaskRecords,
  company: CompanyKey,
  process: ProcessSample,
  plan: TaskPlan[],
  now: Date,
): void {
  // Shared by the process and its tasks, which is how a task is about the same person as its
  // process. Both count as created ten days before the day of the process.
  const common = {
    companies_id: companyId(company),
    employees_id: [employeeId(company, emailOf(company, process.about))],
    create_date: wallClock(now, process.day - 10),
  }
  const process_id = processId(process.about)
  const portfolio_template_id = moduleId(company, process.module)
  // The process goes in ahead of its tasks and takes a place in the same list, so the very first
  // task has place 1 and an id that begins with 60000001.
  records.human_tasks.push({
    ...common,
    _id: process_id,
    type: 'process',
    name: process.name,
    portfolio_template_id,
  })
  plan.forEach((step, index) => {
    const status = statusAt(index, plan.length, process)
    const isStarted = status === 'in_progress' || status === 'done'
    // Only a task that is begun or done has sent its requests. The others show what they would ask
    // for through request_templates alone.
    const requests = isStarted
      ? (step.asks ?? []).map((ask) => requestOf(ask, process, company, status, now))
      : []
    records.requests.push(...requests)
    // The id is computed before the push, so the length is this task's own place, and it keeps
    // growing across processes and companies. Dates count from the day of the process: with day 7
    // and due 3, the task begins on day 5 from today and is due on day 10. A step without due
    // begins five days before the process and has no due date.
    records.human_tasks.push({
      ...common,
      _id: growingId(records.human_tasks.length, process.about),
      type: 'task',
      name: step.name,
      description: step.description,
      status,
      process_id,
      begin_date: wallClock(now, process.day + (step.due ?? 0) - 5),
      due_date: step.due === undefined ? undefined : wallClock(now, process.day + step.due),
      functional_roles: step.roles.map((role) => roleId(company, role)),
      request_templates: step.asks,
      requests: requests.map(({ _id, type, status: state, data }) => ({
        type,
        status: state,
        shortDesc: data.subject,
        related_requests_id: [_id],
      })),
      comments: index === process.finished ? commentsOf(process, company, now) : undefined,
    })
  })
}

/**
 * With finished 2, tasks 0 and 1 are done, task 2 is in progress and the later ones are to do.
 * With finished 0 nothing has begun, so all wait.
 */
function statusAt(index: number, count: number, { finished, canceled = 0 }: ProcessSample): string {
  if (index < finished) return 'done'
  // Checked before the task in progress, so a canceled one is not shown as begun. With canceled 1
  // only the last index qualifies; with 0 the limit is the count itself, which no index reaches.
  if (index >= count - canceled) return 'canceled'
  return index === finished && finished > 0 ? 'in_progress' : 'to_do'
}

/**
 * Attached only to the first task that is not finished. The date is the day before the process,
 * but at the latest yesterday: day 7 gives yesterday, day -6 gives seven days ago.
 */
const commentsOf = ({ day }: ProcessSample, company: CompanyKey, now: Date) => [
  {
    message: '¿Necesitas que te eche una mano con esto?',
    date: wallClock(now, Math.min(day - 1, -1)).replace('T00:00', 'T10:25'),
    user: 'rosa.camino@miravalle.example',
    employee_id: employeeId(company, 'rosa.camino@miravalle.example'),
    firstName: 'Rosa',
    lastName: 'Camino',
    lastName2: 'Villar',
  },
]

/**
 * The request follows its task: done when the task is done, otherwise pending, since it is called
 * for begun tasks only.
 */
function requestOf(
  { type, name }: NonNullable<TaskPlan['asks']>[number],
  { about }: ProcessSample,
  company: CompanyKey,
  taskStatus: string,
  now: Date,
) {
  const date = wallClock(now, -1)
  // One document to sign, used by each request that is not a form.
  const file = {
    type: 'policy_to_sign',
    name: 'documento.pdf',
    subject: name,
    date,
    hmac: idOf(`file:${name}`),
  }
  // Person and name of the ask make the id, so the asks of one person need different names. A form
  // carries its template and no documents; for other types it is the other way round.
  return {
    _id: idOf(`request of a task:${about}:${name}`),
    type,
    ...(type === 'form' && { subtype: 'survey', name, form_template_id: taskFormId }),
    status: taskStatus === 'done' ? 'done' : 'pending',
    companies_id: companyId(company),
    employees_id: employeeId(company, emailOf(company, about)),
    related_employees_id: [],
    involved_employees_id: [],
    escalated_employees_id: [],
    documents: type === 'form' ? [] : [file],
    data: { startDate: date, subject: name },
    bpm_history: [{ ts: date, by: 'rosa.camino@miravalle.example', action: { name: 'create' } }],
  }
}
