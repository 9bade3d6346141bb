import { myEmployeeIds, type Call } from '../protocol/call.ts'
import { Refusal } from '../httpErrors.ts'
import { idList, isRecord, parts, type StoredRecord } from '../store.ts'

type Document = Record<string, unknown>

const isImage = ({ type }: Document) => type === 'signature'
const isSigned = ({ signed }: Document) => Boolean(signed)

/** The steps that only the one whose signature is asked for can take. */
const ownSteps = new Set(['close', 'sign', 'cancel'])

/**
 * The documents of a signature request after a step. Its first save brings in the document that was chosen; closing it, or
 * signing again, makes the signed version, for which the drawn signature has to be there.
 */
export function signatureDocuments(request: StoredRecord, call: Call, action: string): Document[] {
  if (ownSteps.has(action) && !idList(request.employees_id).some((id) => myEmployeeIds(call).includes(id))) {
    throw new Refusal(403, { err: 'not_the_signer' })
  }
  const documents = withReferences(request)
  if (action !== 'close' && action !== 'sign') return documents
  if (action === 'close' && documents.some(isSigned)) return documents
  const original = documents.find((document) => !isImage(document) && document.type !== 'pdf_image')
  if (!original || !documents.some(isImage)) throw new Refusal(400, { err: 'nothing_signed' })
  return [...documents.filter((document) => !isSigned(document)), signedVersion(original, call)]
}

function withReferences(request: StoredRecord): Document[] {
  const documents = parts(request, 'documents')
  const chosen = Array.isArray(request.documents_references)
    ? request.documents_references.filter(isRecord)
    : []
  const isThere = ({ name, type }: Document) =>
    documents.some((document) => document.name === name && document.type === type)
  return [
    ...documents,
    ...chosen.filter((document) => !isThere(document)).map(({ entity: _, ...file }) => file),
  ]
}

const signedVersion = (original: Document, call: Call): Document => ({
  ...original,
  name: String(original.name).replace(/(\.\w+)?$/, '_firmado.pdf'),
  hmac: `${String(original.hmac)}f`,
  date: call.state.now().toISOString(),
  signed: true,
  file_length: 48_000,
})
