/*
 * Serves list, read, create, update and delete for a fixed table of resources through one set of
 * routes. A handler turns the request into a `Call`; the helpers then look up the resource's rules
 * and fall back to plain storage where a rule is absent. `writable` finds and checks a stored
 * record before it is changed or removed, and creations and updates end in `save`, which also
 * shapes the reply.
 */
import { Router } from 'express'
import { companyRules, employeeRules } from '../companyRules.ts'
import { formRules, formTemplateRules } from '../forms/formRules.ts'
import { notFound, Refusal } from '../httpErrors.ts'
import { requestRules } from '../requests/requestRules.ts'
import type { BackendState } from '../state.ts'
import { isRecord, type StoredRecord } from '../store.ts'
import { taskRules, taskTemplateRules } from '../tasks/taskRules.ts'
import { callOf, type Call } from './call.ts'
import { applyUpdate } from './delta.ts'
import { queryList } from './listQuery.ts'
import { isOn, text } from './params.ts'
import type { ResourceRules } from './rules.ts'

/** Every resource and its rules. A new one needs a line here and, if it has to be seen, sample records. */
const resources: Record<string, ResourceRules> = {
  companies: companyRules,
  employees: employeeRules,
  requests: requestRules,
  devices: { clientChoosesId: true },
  // The read map of an employee's documents, made by the first one that is opened.
  notifications: { clientChoosesId: true, missing: () => [] },
  human_tasks: taskRules,
  human_task_templates: taskTemplateRules,
  forms: formRules,
  form_templates: formTemplateRules,
}

/** The protocol by which every record is read and written. */
export function resourceRouter(state: BackendState): Router {
  const router = Router()

  // Runs ahead of the handlers, so `resources[resource]` is sure to exist in them. `Object.hasOwn`
  // keeps inherited names such as `constructor` from passing as resources.
  router.param('resource', (_request, _response, next, name: string) => {
    next(Object.hasOwn(resources, name) ? undefined : notFound(name))
  })

  router.get('/:resource', (request, response) => {
    const { resource } = request.params
    response.json(list(resource, callOf(state, request, response)))
  })

  // One address has three uses, tested in this order: `get=true` lists with parameters from the
  // body, `multi_action=true` saves the records whose ids the body names, and otherwise the body
  // is created, item by item when it is an array.
  router.post('/:resource', (request, response) => {
    const { resource } = request.params
    const call = callOf(state, request, response)
    const body: unknown = request.body
    if (isOn(request.query, 'get')) response.json(list(resource, call))
    else if (isOn(request.query, 'multi_action')) response.json(actOnMany(resource, body, call))
    else
      response.json(
        Array.isArray(body) ? body.map((item) => create(resource, item, call)) : create(resource, body, call),
      )
  })

  // A record that `mayRead` refuses gets the same 404 as an absent one, and `missing` doesn't
  // answer for it, since the record does exist.
  router.get('/:resource/:id', (request, response) => {
    const { resource, id } = request.params
    const call = callOf(state, request, response)
    const rules = resources[resource]
    const record = state.store.find(resource, id)
    if (record && (rules.mayRead?.(record, call) ?? true)) response.json(present(resource, record, call))
    else if (!record && rules.missing) response.json(rules.missing())
    else throw notFound(`${resource}/${id}`)
  })

  router.put('/:resource/:id', (request, response) => {
    const { resource, id } = request.params
    response.json(update(resource, id, request.body, callOf(state, request, response)))
  })

  router.delete('/:resource/:id', (request, response) => {
    const { resource, id } = request.params
    const call = callOf(state, request, response)
    writable(resource, id, call)
    response.json(state.store.remove(resource, id))
  })

  return router
}

function list(resource: string, call: Call): StoredRecord[] {
  const rules = resources[resource]
  return rules.list?.(call) ?? queryList(call.state.store.list(resource), call.params)
}

function present(resource: string, record: StoredRecord, call: Call): StoredRecord {
  return resources[resource].present?.(record, call) ?? record
}

/**
 * The new id is set after the spread, so it replaces an `_id` sent in the body.
 */
function create(resource: string, body: unknown, call: Call): StoredRecord {
  if (!isRecord(body)) throw new Refusal(400, { err: 'bad_body' })
  return save(resource, { ...body, _id: call.state.store.newId() }, call, true)
}

function update(resource: string, id: string, body: unknown, call: Call): StoredRecord {
  const known = call.state.store.find(resource, id)
  // An unknown id starts from a record that holds nothing but that id, and counts as new. For
  // other resources `writable` below answers it with 404.
  if (!known && resources[resource].clientChoosesId)
    return save(resource, applyUpdate({ _id: id }, body), call, true)
  // The delta was made against the record as it was sent, so that is what it is applied to.
  return save(resource, applyUpdate(present(resource, writable(resource, id, call), call), body), call, false)
}

function actOnMany(resource: string, ids: unknown, call: Call): StoredRecord[] {
  if (!Array.isArray(ids)) throw new Refusal(400, { err: 'bad_body' })
  // All or none: a refused id leaves the others as they were.
  const records = ids.map((id) => writable(resource, String(id), call))
  // The records go in unedited; what the step does to them is up to `beforeSave`, which gets the
  // call's `action`.
  return records.map((record) => save(resource, { ...record }, call, false))
}

/**
 * Reading is checked before writing, so a record that the call may not see is answered with 404
 * and never with 403. An absent rule permits, as only an explicit `false` refuses.
 */
function writable(resource: string, id: string, call: Call): StoredRecord {
  const rules = resources[resource]
  const record = call.state.store.find(resource, id)
  if (!record || rules.mayRead?.(record, call) === false) throw notFound(`${resource}/${id}`)
  if (rules.mayWrite?.(record, call) === false) throw new Refusal(403, { err: 'forbidden' })
  return record
}

function save(resource: string, record: StoredRecord, call: Call, isNew: boolean): StoredRecord {
  const rules = resources[resource]
  // Clients send presented fields back with an update, so these are dropped before `beforeSave`
  // and worked out again for the reply. Without `derived` the set is empty and every field stays.
  const derived = new Set(rules.derived)
  const stored = Object.fromEntries(
    Object.entries(record).filter(([field]) => !derived.has(field)),
  ) as StoredRecord
  const finished = rules.beforeSave?.(stored, call, text(call.params, 'action'), isNew) ?? stored
  return present(resource, call.state.store.save(resource, finished), call)
}
