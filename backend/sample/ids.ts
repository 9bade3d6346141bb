import { idOf } from '../ids.ts'
import type { CompanyKey } from './roster.ts'

export const companyId = (company: CompanyKey) => idOf(`company:${company}`)
export const employeeId = (company: CompanyKey, email: string) => idOf(`employee:${company}:${email}`)
export const teamId = (company: CompanyKey, team: string) => idOf(`team:${company}:${team}`)
export const workplaceId = (company: CompanyKey, workplace: string) =>
  idOf(`workplace:${company}:${workplace}`)
/** Policies, locations, schedules and the like, by a name of their own. */
export const settingId = (name: string) => idOf(`setting:${name}`)
