import { employeeId } from './ids.ts'
import { emailOf, roster, teams, type Member } from './roster.ts'

export function memberByEmail(email: string): Member {
  const member = roster.find((one) => one.email === email)
  if (!member) throw new Error(`Nobody in the sample companies has the address ${email}`)
  return member
}

/** The leader of the person's team decides about the person's requests. */
export function approversOf({ company, team }: Member): string[] {
  return team ? [employeeId(company, emailOf(company, teams[company][team].leader))] : []
}
