import { inSlices } from '@/core/slices'
import type { BackendRecord, Company, DocumentEntry, Employee } from '@/core/types'

const isRecord = (value: unknown): boolean => typeof value === 'object' && value !== null
const isDocument = (value: unknown): boolean =>
  isRecord(value) && typeof (value as DocumentEntry).name === 'string'

/**
 * Leaves in the record's lists only what can be read, and no list that is none. The snapshot gets the same, or the next
 * save would send the difference.
 */
function keepReadable(record: BackendRecord, names: readonly string[], isReadable = isRecord): void {
  for (const copy of [record, record._original] as (Record<string, unknown> | undefined)[]) {
    for (const name of names) {
      const list = copy?.[name]
      if (!copy || list === undefined) continue
      if (!Array.isArray(list)) delete copy[name]
      else if (!list.every(isReadable)) copy[name] = list.filter(isReadable)
    }
  }
}

const listsOfCompany = ['teams', 'workplaces', 'projects', 'calendars', 'vacation_contract_data'] as const

/** A single damaged entry must not keep everybody out of the company. */
export function mendCompany(company: Company): void {
  keepReadable(company, listsOfCompany)
  keepReadable(company, ['documents'], isDocument)
  company.parametrization ??= {}
}

/** The same for people: one of them must not keep the others from seeing anybody. */
export async function mendEmployees(employees: Employee[]): Promise<Employee[]> {
  const known = employees.filter(({ _id }) => _id)
  await inSlices(known, (employee) => {
    keepReadable(employee, ['absences'])
    keepReadable(employee, ['documents'], isDocument)
  })
  return known
}
