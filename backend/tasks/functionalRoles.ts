/*
 * Lists the roles to which tasks are given, for each company. Four relative roles exist everywhere
 * and are resolved against the person whom a task is about, while the others name their holders
 * outright. Tasks refer to a role by roleId, so company and name together must be spelled as they
 * are here.
 */
import { employeeId, settingId } from '../sample/ids.ts'
import { emailOf, type CompanyKey } from '../sample/roster.ts'

export interface RoleRecord {
  _id: string
  name: string
  /** Relative to the person whom a task is about. */
  meta_role?: 'all_company' | 'employee' | 'team_leader' | 'team_mate'
  /** Who has the role, where it is not relative. */
  employees_id?: string[]
}

/**
 * The keys serve as meta_role and also as the name part of the role's id.
 */
const metaRoles = {
  all_company: 'All company',
  employee: 'Employee',
  team_leader: 'Team leader',
  team_mate: 'Team mate',
}

/** By the logins of those who have them. */
const ownRoles: Record<CompanyKey, Record<string, string[]>> = {
  miravalle: {
    'Recursos Humanos': ['rosa.camino', 'claudia.ferrer'],
    Informática: ['raul.jimenez'],
    Nóminas: ['manuel.leon'],
    'Prevención de riesgos': ['hugo.santos', 'luis.ortega'],
  },
  logistica: { Almacén: ['cristina.bosch', 'ivan.duarte'], Flota: ['ernesto.lara'] },
  aldebaran: {},
  belmonte: {},
}

export const roleId = (company: CompanyKey, name: string): string => settingId(`role:${company}:${name}`)

/**
 * A record has either meta_role or employees_id, not both, and whoever resolves roles relies on
 * that. A company without roles of its own, such as belmonte, gets just the four relative ones.
 */
export const functionalRoles = (company: CompanyKey): RoleRecord[] => [
  ...(Object.keys(metaRoles) as (keyof typeof metaRoles)[]).map((role) => ({
    _id: roleId(company, role),
    name: metaRoles[role],
    meta_role: role,
  })),
  ...Object.entries(ownRoles[company]).map(([name, logins]) => ({
    _id: roleId(company, name),
    name,
    employees_id: logins.map((login) => employeeId(company, emailOf(company, login))),
  })),
]
