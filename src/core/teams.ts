import { toRaw } from 'vue'
import type { Team } from './types'

/**
 * The hierarchy of a company, told by its teams alone: whoever leads a team stands above its members, save
 * those who lead it too. Teams may form circles; every walk visits a person once.
 */
interface Hierarchy {
  /** Per employee: the teams that he is a member of. */
  teams: Map<string, Team[]>
  /** Per employee: who stands right above and right below him. */
  bosses: Map<string, Set<string>>
  reports: Map<string, Set<string>>
}

type Ids = string | readonly string[] | undefined

const asList = (ids: Ids): readonly string[] => (typeof ids === 'string' ? [ids] : (ids ?? []))

function addTo(map: Map<string, Set<string>>, key: string, value: string): void {
  const values = map.get(key)
  if (values) values.add(value)
  else map.set(key, new Set([value]))
}

function hierarchyOf(teams: readonly Team[]): Hierarchy {
  const hierarchy: Hierarchy = { teams: new Map(), bosses: new Map(), reports: new Map() }
  for (const team of teams) {
    const leaders = new Set(team.last_related_employees_id)
    for (const member of new Set(team.last_involved_employees_id)) {
      const own = hierarchy.teams.get(member)
      if (own) own.push(team)
      else hierarchy.teams.set(member, [team])
      if (leaders.has(member)) continue
      for (const leader of leaders) {
        addTo(hierarchy.bosses, member, leader)
        addTo(hierarchy.reports, leader, member)
      }
    }
  }
  return hierarchy
}

/** Lists ask about thousands of people in a row; a company's teams are replaced whole, never edited. */
const known = new WeakMap<readonly Team[], Hierarchy>()

function hierarchy(teams: readonly Team[] = []): Hierarchy {
  const list = toRaw(teams)
  let found = known.get(list)
  if (!found) known.set(list, (found = hierarchyOf(list)))
  return found
}

/** The people reached by following `next` from `ids`, level by level; each is followed once. */
function* levels(ids: Ids, next: Map<string, Set<string>>): Generator<Set<string>> {
  const followed = new Set<string>()
  let level = new Set(asList(ids))
  while (level.size) {
    const reached = new Set<string>()
    for (const id of level) {
      if (followed.has(id)) continue
      followed.add(id)
      for (const other of next.get(id) ?? []) reached.add(other)
    }
    if (reached.size) yield reached
    level = reached
  }
}

/** Who approves the employee's requests. */
export const who_is_my_boss = (employeeId: string | undefined, teams?: readonly Team[]): string[] => [
  ...(hierarchy(teams).bosses.get(employeeId ?? '') ?? []),
]

/** Everybody whom the user leads, directly or through others. */
export function im_their_boss_in_any_level(myIds: Ids, teams?: readonly Team[]): string[] {
  const led = new Set<string>()
  for (const level of levels(myIds, hierarchy(teams).reports)) {
    for (const id of level) led.add(id)
  }
  for (const id of asList(myIds)) led.delete(id)
  return [...led]
}

export function check_im_their_boss_in_any_level(
  myId: string | undefined,
  employeeId: string,
  teams?: readonly Team[],
): boolean {
  return Boolean(myId) && myId !== employeeId && Boolean(get_my_levels_for_employee(myId, employeeId, teams))
}

/** The approval levels (1 is the direct one) at which the user stands above the employee. */
export function get_my_levels_for_employee(
  myIds: Ids,
  employeeId: string,
  teams?: readonly Team[],
): Record<number, true> | undefined {
  const mine: Record<number, true> = {}
  let number = 0
  for (const level of levels(employeeId, hierarchy(teams).bosses)) {
    number++
    if (asList(myIds).some((id) => level.has(id))) mine[number] = true
  }
  return Object.keys(mine).length ? mine : undefined
}

export const my_teams_id = (myIds: Ids, teams?: readonly Team[]): string[] => [
  ...new Set(asList(myIds).flatMap((id) => (hierarchy(teams).teams.get(id) ?? []).map(({ _id }) => _id))),
]

/** The ids of those who share a team with the employee. */
export function im_their_mate(employeeId: string | undefined, teams?: readonly Team[]): string[] {
  const own = hierarchy(teams).teams.get(employeeId ?? '') ?? []
  const mates = new Set(own.flatMap((team) => team.last_involved_employees_id ?? []))
  mates.delete(employeeId ?? '')
  return [...mates]
}
export { im_their_mate as build_my_mates }
