import { clone } from '@/core/dates'
import { groupBy } from '@/core/lookup'
import type { AbsenceSummary, Employee } from '@/core/types'
import { idsIn } from './soundRecords'

/** Records of both lists, each once. */
export const everybody = (people: Employee[], others: Employee[]): Employee[] => [
  ...new Set([...people, ...others]),
]

/**
 * The people list, with the records of one person in several companies brought together: of those who share an
 * e-mail address, whoever has left a company does not appear for it. People without an address are all different.
 */
export function peopleByEmail(people: Employee[], others: Employee[]): Employee[] {
  const othersByEmail = groupBy(others, ({ email }) => email)
  const listed: Employee[] = []
  for (const person of people) {
    const same = person.email && othersByEmail.get(person.email)
    if (same) listed.push(...[person, ...same].filter(({ ceaseDate }) => !ceaseDate))
    else listed.push(person)
  }
  return addMissingEmails(listed, others)
}

/** The list followed by those of the others whose e-mail address nobody in it has. */
export function addMissingEmails(listed: Employee[], others: Employee[]): Employee[] {
  const emails = new Set(listed.map(({ email }) => email))
  const missing = others.filter(({ email }) => {
    if (email && emails.has(email)) return false
    emails.add(email)
    return true
  })
  return [...listed, ...missing]
}

interface Viewer {
  isItMe(ids: string | string[] | undefined): boolean
  role?: string
}

/** The absences that the user may see: his own, those he approves or is told of; a company user sees all. */
export function visibleAbsences(
  people: Employee[],
  { isItMe, role }: Viewer,
): (AbsenceSummary & { employee_id: string })[] {
  return people.flatMap((person) => {
    const seesAll = role === 'company' || (person.absences?.length && isItMe(person._id))
    return (person.absences ?? []).flatMap((absence) => {
      if (seesAll) return { ...clone(absence), employee_id: person._id }
      const related_employees_id = idsIn(absence.related_employees_id)
      const escalated_employees_id = idsIn(absence.escalated_employees_id)
      const involved_employees_id = idsIn(absence.involved_employees_id)
      const concernsMe =
        isItMe(related_employees_id) || isItMe(escalated_employees_id) || isItMe(involved_employees_id)
      if (!concernsMe) return []
      const lists = { related_employees_id, escalated_employees_id, involved_employees_id }
      return { ...clone(absence), ...clone(lists), employee_id: person._id }
    })
  })
}
