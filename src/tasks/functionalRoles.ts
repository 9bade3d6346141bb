import type { FunctionalRole } from '@/core/types'
import { nameOfValue } from '@/l10n/valueNames'

type Translate = (key: string) => string

/** Meta roles have a name in every language, the others the one that the company gave them. */
export const getFunctionalRoleName = ({ name, meta_role }: FunctionalRole, t: Translate): string =>
  meta_role ? nameOfValue('task_inbox.task_detail.roles.meta_roles', meta_role, t) : name

/** Who has to do a task, in one line. */
export function printFunctionalRoles(
  ids: readonly string[] | undefined,
  roles: readonly FunctionalRole[] | undefined,
  t: Translate,
): string {
  const found = (ids ?? []).flatMap((id) => roles?.find(({ _id }) => _id === id) ?? [])
  if (found.length === 1) return getFunctionalRoleName(found[0], t)
  return t(`task_inbox.task_detail.roles.${found.length ? 'several' : 'placeholder'}`)
}

/** Meta roles are relative to the person whom a task is about, so a task about nobody can't be given to them. */
export const assignableRoles = (
  roles: readonly FunctionalRole[] | undefined,
  task: { employees_id?: string[] | null },
): FunctionalRole[] => (roles ?? []).filter(({ meta_role }) => task.employees_id || !meta_role)
