/*
 * Serves, stores and deletes the files that hang on a record. Each call first finds the holder and
 * checks the caller's rights, then works on two places that must agree: the holder's `documents`
 * list, which says what exists, and `state.files`, which has the bytes of uploads. A listed
 * document without stored bytes is drawn as a sample at the moment it is read. Type and name
 * together identify a document within its holder, and the address supplies both.
 */
import { createHash } from 'node:crypto'
import { Router, type Request, type Response } from 'express'
import { employeeRules } from '../companyRules.ts'
import { keptName, mayChangeFile } from '../documents/fileRights.ts'
import { notFound, Refusal } from '../httpErrors.ts'
import { callOf, companyGroup, managesCompany, myEmployeeIds, type Call } from '../protocol/call.ts'
import { text } from '../protocol/params.ts'
import { requestRules } from '../requests/requestRules.ts'
import type { BackendState } from '../state.ts'
import { parts, type StoredRecord } from '../store.ts'
import { taskRules } from '../tasks/taskRules.ts'
import { sampleFile } from './sampleFile.ts'
import { uploadedFile } from './uploads.ts'

/**
 * These sizes apply to drawn samples; an upload is sent as it was stored, even when a thumb is
 * asked for.
 */
const THUMB = 150
const FULL_SIZE = 480

/** The files of employees, companies, requests and tasks: "/files/" entity / holder / type / name. */
export function filesRouter(state: BackendState): Router {
  const router = Router()

  router.get('/:entity/:holder/:type/:name', (request, response) => {
    const { holder, document } = addressed(state, request, response)
    if (!document) throw notFound(request.params.name)
    // A missing `thumb`, 0 or text that is no number (NaN) all count as false and give the full
    // size.
    const thumb = Number(text(request.query, 'thumb') ?? 0)
    const file = state.files.get(keyOf(request)) ?? sampleFile(holder, document, thumb ? THUMB : FULL_SIZE)
    response.type(file.mimeType).send(file.content)
  })

  router.post('/:entity/:holder/:type/:name', async (request, response) => {
    // Rights are checked before the upload is unpacked, so a refused caller changes nothing.
    const { holder, call } = changeable(state, request, response)
    const { type } = request.params
    const file = await uploadedFile(request)
    if (file.content.length === 0) throw new Refusal(400, { err: 'empty_file' })
    const hmac = createHash('md5').update(file.content).digest('hex')
    // The kept name is written back into the request because `keyOf` and `replaceDocument` read it
    // from there. If `scan.png` of a person's own upload type is taken by other content, both now
    // use `scan_2.png`; without this the first file would be overwritten.
    const name = (request.params.name = keptName(holder, type, request.params.name, hmac))
    const entry = {
      name,
      type,
      hmac,
      date: text(request.query, 'date') ?? state.now().toISOString(),
      subject: text(request.query, 'subject'),
      sufix: text(request.query, 'sufix'),
      file_length: file.content.length,
    }
    state.files.set(keyOf(request), file)
    response.json([replaceDocument(holder, call, request, entry)])
  })

  router.delete('/:entity/:holder/:type/:name', (request, response) => {
    const { holder, document, call } = changeable(state, request, response)
    // An upload may name a document that does not exist yet, but a deletion needs one.
    if (!document) throw notFound(request.params.name)
    state.files.delete(keyOf(request))
    response.json([replaceDocument(holder, call, request)])
  })

  return router
}

/**
 * `document` is undefined when the holder exists and may be opened but lists no such type and
 * name.
 */
interface Addressed {
  call: Call
  holder: StoredRecord
  document: Record<string, unknown> | undefined
}

function addressed(state: BackendState, request: Request, response: Response): Addressed {
  const { entity, holder: id, type, name } = request.params as Record<string, string>
  const call = callOf(state, request, response)
  const holder = state.store.find(entity, id)
  // A missing holder and one the caller may not open get the same answer, so the reply does not
  // tell which it was.
  if (!holder || !mayOpen(entity, holder, type, call)) throw notFound(`${entity}/${id}`)
  return {
    call,
    holder,
    document: parts(holder, 'documents').find((one) => one.type === type && one.name === name),
  }
}

/**
 * Whoever may not even open the file has already got a 404 here; the 403 is for those who may see
 * it but not change it.
 */
function changeable(state: BackendState, request: Request, response: Response): Addressed {
  const found = addressed(state, request, response)
  const { entity, type } = request.params as Record<string, string>
  if (!mayChangeFile(entity, found.holder, type, found.call)) throw new Refusal(403, { err: 'forbidden' })
  return found
}

/** Everybody sees faces and company papers; a person's own papers are for that person and who manages them. */
function mayOpen(entity: string, holder: StoredRecord, type: string, call: Call): boolean {
  // If the rules have no `mayRead`, access is denied.
  if (entity === 'requests') return requestRules.mayRead?.(holder, call) ?? false
  if (entity === 'companies') return companyGroup(call).includes(holder._id)
  if (entity === 'human_tasks') return taskRules.mayRead?.(holder, call) ?? false
  if (entity !== 'employees') return true
  if (type === 'profile_picture') return companyGroup(call).includes(String(holder.companies_id))
  return myEmployeeIds(call).includes(holder._id) || managesCompany(call, holder.companies_id)
}

/** Puts the entry in the place of the document at the address, or takes that one away. */
function replaceDocument(
  holder: StoredRecord,
  call: Call,
  request: Request,
  entry?: Record<string, unknown>,
): StoredRecord {
  const { entity, type, name } = request.params as Record<string, string>
  // A document goes only if both type and name match; the same name under another type stays.
  const others = parts(holder, 'documents').filter((one) => one.type !== type || one.name !== name)
  const saved = call.state.store.save(entity, { ...holder, documents: entry ? [...others, entry] : others })
  // The reply is shaped by the entity's own rules where it has a `present`; otherwise the saved
  // record goes out as it is.
  const rules = { requests: requestRules, employees: employeeRules, human_tasks: taskRules }[entity]
  return rules?.present?.(saved, call) ?? saved
}

/**
 * Reading, storing and deleting must build the same key, so all three go through here.
 */
function keyOf(request: Request): string {
  const { entity, holder, type, name } = request.params as Record<string, string>
  return [entity, holder, type, name].join('/')
}
