import { contentText } from './content'

type Fields = Record<string, unknown>
type IsReadable = (entry: unknown) => boolean

const isPresent: IsReadable = (entry) => entry !== null && entry !== undefined
const isRecord: IsReadable = (entry) => typeof entry === 'object' && entry !== null
const isDocument: IsReadable = (entry) => isRecord(entry) && typeof (entry as Fields).name === 'string'
/** A planned one, to say yes or no to. */
const isShift: IsReadable = (entry) => isRecord(entry) && isRecord((entry as Fields).schedule)

const listsOf = (isReadable: IsReadable, ...names: string[]) =>
  names.map((name) => [name, isReadable] as const)

/**
 * Lists whose entries stand for themselves, and what an entry must be for the screens to read it. In others, such as the
 * days of a week, an empty place means something.
 */
const entryLists: (readonly [string, IsReadable])[] = [
  ...listsOf(isDocument, 'documents'),
  // Of people and requests.
  ...listsOf(isRecord, 'presences', 'absences', 'holders', 'incidences', 'last_tasks', 'autoapprove'),
  ...listsOf(isRecord, 'bpm_history', 'comments', 'tax_lines', 'accepted_by_employees'),
  ...listsOf(isPresent, 'vote_chain'),
  ...listsOf(isShift, 'confirmation_data'),
  // Of companies.
  ...listsOf(isRecord, 'teams', 'workplaces', 'projects', 'calendars', 'vacation_contract_data'),
  ...listsOf(isRecord, 'schedules', 'sequence_templates', 'shifts', 'sequences'),
  // Of rows of the code lists, and of a company's own calendars.
  ...listsOf(isRecord, 'years', 'bankingHolidays'),
  ...listsOf(isPresent, 'end_states', 'companyCalendars'),
  // Of tasks, which name the roles that companies describe.
  ...listsOf(isRecord, 'request_templates', 'requests'),
  ...listsOf(isPresent, 'functional_roles'),
]

/**
 * A web view may send a call again when the connection breaks before its answer, and what it adds to a list then stands
 * there twice. By what an entry of these lists is told: a second one like it says nothing new.
 */
const toldBy: Record<string, (entry: never) => unknown> = {
  comments: contentText,
  accepted_by_employees: ({ employees_id }: { employees_id: string }) => employees_id,
  related_employees_id: (id: string) => id,
  involved_employees_id: (id: string) => id,
  escalated_employees_id: (id: string) => id,
}

function withoutRepeats(name: string, list: unknown[]): unknown[] {
  if (list.length < 2) return list
  const keys = list.map((entry) => toldBy[name](entry as never))
  if (new Set(keys).size === keys.length) return list
  return list.filter((_, place) => keys.indexOf(keys[place]) === place)
}

function mendFields(fields: unknown): boolean {
  if (!isRecord(fields)) return false
  const record = fields as Fields
  let isMended = false
  for (const [name, isReadable] of entryLists) {
    const list = record[name]
    if (list === undefined) continue
    if (!Array.isArray(list)) delete record[name]
    else if (!list.every(isReadable)) record[name] = list.filter(isReadable)
    else continue
    isMended = true
  }
  for (const name in toldBy) {
    const list = record[name]
    if (!Array.isArray(list)) continue
    record[name] = withoutRepeats(name, list)
    isMended ||= record[name] !== list
  }
  return isMended
}

/**
 * Takes out of a record that has just arrived what no screen can read: empty entries of its lists, and lists that are
 * none; and what stands there twice. Tells whether there was any.
 */
export const mendLists = (record: object): boolean =>
  [mendFields(record), mendFields((record as { data?: unknown }).data)].includes(true)

/** The same for a row of a code list or a calendar of the company's, with its years. */
export function mendRow(row: object): void {
  mendLists(row)
  const { years } = row as { years?: object[] }
  years?.forEach(mendLists)
}

/** An edited list with the unreadable entries in their places that were taken out when it arrived. */
function refill(isReadable: IsReadable, stored: unknown[], edited: unknown[]): unknown[] {
  const filled = [...edited]
  stored.forEach((entry, index) => {
    if (!isReadable(entry)) filled.splice(index, 0, entry)
  })
  return filled
}

function unmendFields(stored: unknown, edited: unknown): void {
  if (!isRecord(stored) || !isRecord(edited)) return
  const [before, after] = [stored, edited] as Fields[]
  for (const [name, isReadable] of entryLists) {
    const list = before[name]
    const now = after[name]
    if (list === undefined) continue
    if (!Array.isArray(list)) after[name] ??= list
    else if (Array.isArray(now)) after[name] = refill(isReadable, list, now)
  }
}

/**
 * Puts what no screen could read back into an edited record before it is told what has changed: the user has removed
 * nothing that he never saw. What stood there twice is now written once.
 */
export function unmendLists(stored: object, edited: object): void {
  unmendFields(stored, edited)
  unmendFields((stored as Fields).data, (edited as Fields).data)
}
