import { mendRow } from '@/core/brokenLists'
import type { Company, Employee } from '@/core/types'

/** A list of ids, or a single one that stands alone; nothing else. */
export const idsIn = (ids: unknown): string[] =>
  [ids].flat().filter((id): id is string => typeof id === 'string')

/** A single damaged option or team must not keep everybody out. A company without settings has those by default. */
export function mendCompany(company: Company): void {
  const settings = (company.parametrization ??= {})
  for (const [name, options] of Object.entries(settings)) {
    if (Array.isArray(options)) settings[name] = options.filter((option) => option !== null)
  }
  // Of what is no text, no colour can be made either.
  if (typeof settings.color !== 'string') delete settings.color
  company.calendars?.forEach(mendRow)
  for (const team of company.teams ?? []) {
    for (const members of ['last_related_employees_id', 'last_involved_employees_id'] as const) {
      if (members in team) team[members] = idsIn(team[members])
    }
  }
}

export const mendEmployees = (employees: Employee[]): Employee[] => employees.filter(({ _id }) => _id)
