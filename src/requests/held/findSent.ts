import { CrudService } from '@/core/CrudService'
import { snapshotOf } from '@/core/dates'
import type { Request, RequestDocument } from '@/core/types'
import { isSame } from '@/held/carryEdits'

type Stored = Request & { _id: string }

const requests = new CrudService<Stored>('requests')

/** Phones whose clock is wrong by more than this are rare; requests alike that were filed within it are, too. */
const clockTolerance = 5 * 60_000

/** Ids begin with the second in which the backend has made them. */
const madeAt = (id: string) => Number.parseInt(id.slice(0, 8), 16) * 1000

/** Requests whose answer has come: somebody may file the same twice, and mean it. */
const answered = new Set<string>()
export const noteAnswered = ({ _id }: Request): void => void (_id && answered.add(_id))

type File = Partial<Pick<RequestDocument, 'hmac' | 'name'>>

const isSameFile = (one: File, other: File) =>
  one.hmac && other.hmac ? one.hmac === other.hmac : one.name === other.name

/** What is to be signed may be all that tells a signature from another, which somebody else has asked for just now. */
function holdsReferences({ documents = [] }: Request, { documents_references: sent }: Request): boolean {
  if (!sent) return true
  if (!sent.length) return !documents.length
  return (sent as File[]).every((file) => documents.some((document) => isSameFile(document, file)))
}

/** Whether everything that was typed is in the stored request; the backend may have left out or added something. */
function holds(stored: Request, sent: Request): boolean {
  if ((stored.subtype ?? null) !== (sent.subtype ?? null)) return false
  if (!holdsReferences(stored, sent)) return false
  // Shifts that change hands stand outside its data.
  if (sent.swaps && !isSame(snapshotOf(stored.swaps), sent.swaps)) return false
  const data = (stored._original as Request | undefined)?.data ?? {}
  return Object.entries(sent.data ?? {}).every(([key, value]) => !(key in data) || isSame(value, data[key]))
}

/** The new request that was sent at this moment, if the backend has it. Fails when the backend cannot be asked. */
export async function findSent(request: Request, sentAt: number): Promise<Request | undefined> {
  const sent = snapshotOf(request)
  const alike = await requests.list({
    list: true,
    custom_filter: true,
    filter: JSON.stringify({ type: sent.type, employees_id: sent.employees_id }),
    ...(sent.companies_id && { companies_id: sent.companies_id }),
  })
  const recent = alike.filter(({ _id }) => !answered.has(_id) && madeAt(_id) >= sentAt - clockTolerance)
  for (const { _id } of recent.sort((one, other) => other._id.localeCompare(one._id))) {
    const stored = await requests.detail(_id)
    if (holds(stored, sent)) return stored
  }
  return undefined
}
