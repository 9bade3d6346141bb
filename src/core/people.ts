import { webView } from '@/platform/webView'
import { findBy } from './lookup'
import { rootScope } from './rootScope'
import type { Employee } from './types'

type Name = Pick<Employee, 'firstName' | 'lastName' | 'lastName2'>

export const getEmployeeFromId = (id: string | undefined) => findBy(rootScope.all_people, '_id', id)

/** The picture's address as the web view can load it. */
export function getProfilePictureFromId(id: string | undefined): string | undefined {
  const picture = getEmployeeFromId(id)?.profile_picture
  return picture && webView.toLocalAddress(picture)
}

export function getFullNameFromEmployee(
  person: Name | undefined,
  maxLength?: number,
  withoutSecondSurname?: boolean,
): string | undefined {
  if (!person) return undefined
  const text = joinName([person.firstName, person.lastName, withoutSecondSurname ? '' : person.lastName2])
  return maxLength && text.length > maxLength ? `${text.slice(0, maxLength - 3)}...` : text
}

export const getFullNameFromIdByList = (
  people: readonly Employee[] | undefined,
  id: string | undefined,
  withoutSecondSurname?: boolean,
  maxLength?: number,
) => getFullNameFromEmployee(findBy(people, '_id', id), maxLength, withoutSecondSurname)

export const getFullNameFromId = (
  id: string | undefined,
  withoutSecondSurname?: boolean,
  maxLength?: number,
) => getFullNameFromIdByList(rootScope.all_people, id, withoutSecondSurname, maxLength)

export const getFullNameFromEmail = (
  email: string | undefined,
  withoutSecondSurname?: boolean,
  maxLength?: number,
) => getFullNameFromEmployee(findBy(rootScope.all_people, 'email', email), maxLength, withoutSecondSurname)

/** The user's own record in a company: whoever works for related ones has one in each. */
export function ownRecordIn(companyId: string | undefined): Employee | undefined {
  const { company, employee, all_people, whoAmI } = rootScope
  if (!companyId || companyId === company?._id) return employee
  const own = (whoAmI?.all_employees_id ?? []).flatMap((id) => findBy(all_people, '_id', id) ?? [])
  return own.find(({ companies_id }) => companies_id === companyId)
}

const joinName = (parts: (string | undefined)[]) => parts.filter(Boolean).join(' ')
const capitalize = (text = '') => text.charAt(0).toUpperCase() + text.slice(1)

const peopleOf = (ids: readonly string[] | undefined) =>
  (ids ?? []).map(getEmployeeFromId).filter((person) => person !== undefined)

export const listNames = (ids: readonly string[] | undefined): string | undefined =>
  peopleOf(ids)
    .map(({ firstName, lastName, lastName2 }) => joinName([firstName, lastName, lastName2].map(capitalize)))
    .join(', ') || undefined

export const listFirstNames = (ids: readonly string[] | undefined): string | undefined =>
  capitalize(
    peopleOf(ids)
      .map(({ firstName }) => firstName)
      .join(', '),
  ) || undefined

/** Whether an id, or one of several, is the user's: whoever works for several companies has one in each. */
export function isItMe(ids: string | readonly string[] | null | undefined): boolean {
  const { employee, whoAmI } = rootScope
  const isOwn = (id: string) =>
    Boolean(id) && (id === employee?._id || whoAmI?.all_employees_id?.includes(id))
  return [ids ?? []].flat().some(isOwn)
}
