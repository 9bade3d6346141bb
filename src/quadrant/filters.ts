import type {
  CompanyProject,
  EntityMap,
  FilterEntity,
  LocationMatch,
  Parametrization,
  Policy,
  QuadrantCompany,
  QuadrantEvent,
  QuadrantFilter,
} from './types'
import { readDate } from './time'

type Ids = string | number | string[] | null
type EntityRecord = { location?: Ids; position?: Ids; project?: Ids; skills?: Ids; code?: Ids }

const FIELDS: Record<FilterEntity, keyof EntityRecord> = {
  locations: 'location',
  positions: 'position',
  projects: 'project',
  skills: 'skills',
  codes: 'code',
}
const ENTITIES = Object.keys(FIELDS) as FilterEntity[]

/** Stands in an entity map for the records without that attribute. */
const NONE = '_none'

/** The record's values for an entity, as the keys of the entity's map. */
function keys_of(record: EntityRecord, entity: FilterEntity): string[] {
  const value = record[FIELDS[entity]]
  const values = Array.isArray(value) ? value : value ? [value] : []
  return values.length ? values.map(String) : [NONE]
}

/** An entity map filters as soon as it leaves something out. */
export function isFilteringBy(entity: FilterEntity | 'companies', filter: QuadrantFilter): boolean {
  return Object.values(filter[entity] ?? {}).some((excluded) => excluded === true)
}

/** The items that every filtering entity takes in; what an entity's map does not name is left out. */
export function filter_location_position<T extends EntityRecord>(
  filter: QuadrantFilter,
  items: T[],
  entities: FilterEntity | FilterEntity[],
): T[] {
  const active = [entities ?? []].flat().filter((entity) => isFilteringBy(entity, filter))
  if (!items?.length || active.length === 0) return items
  return items.filter((item) =>
    active.every((entity) => keys_of(item, entity).some((key) => filter[entity]?.[key] === false)),
  )
}

export function filter_companies<T extends { companies_id?: string }>(
  filter: QuadrantFilter,
  items: T[],
): T[] {
  if (!items?.length || !isFilteringBy('companies', filter)) return items
  return items.filter((item) => filter.companies?.[String(item.companies_id)] === false)
}

/** True when the record must be hidden, because all that it has of some entity is left out. */
export function filter_data_by_entity(
  record: EntityRecord,
  filter: QuadrantFilter,
  entities: FilterEntity | FilterEntity[] = ENTITIES,
): boolean {
  if (!filter.hide_all_data_when_filtering) return false
  return [entities].flat().some((entity) => {
    const map: EntityMap | undefined = filter[entity]
    return !!map && keys_of(record, entity).every((key) => map[key] === true)
  })
}

// Every clocking asks for its project, so a company's projects are looked through once.
const projects_by_name = new WeakMap<CompanyProject[], Map<string, CompanyProject>>()

/** The project that a record names: by its code, as most forms store it, or by its id. */
export function project_finder(
  company: QuadrantCompany | undefined,
  name: string | number,
): CompanyProject | undefined {
  const projects = company?.projects
  if (!projects) return undefined
  let by_name = projects_by_name.get(projects)
  if (!by_name) {
    // The last entry of a name counts: a code before an id, and the first project with it.
    const codes = projects.map((project) => [String(project.accountProject), project] as const)
    const ids = projects.map((project) => [String(project._id), project] as const)
    by_name = new Map([...codes, ...ids].reverse())
    projects_by_name.set(projects, by_name)
  }
  return by_name.get(String(name))
}

export function location_finder(
  company: QuadrantCompany | undefined,
  location: LocationMatch,
): string | null {
  return company?.parametrization?.gps_locations?.find(findById(location._id))?.name ?? null
}

export function companyParametrization(context: { company?: QuadrantCompany }): Parametrization | null {
  return context.company?.parametrization ?? null
}

export function findById(id: unknown): (record: { _id?: unknown }) => boolean {
  return (record) => !!record._id && !!id && String(record._id) === String(id)
}

export function compare_festives(a: QuadrantEvent, b: QuadrantEvent): boolean {
  return a.title === b.title && !!a.start && a.start.getTime() === b.start?.getTime()
}

/** The policy as it stands on a date: the last of its yearly replacements that has begun, else itself. */
export function get_policy<T extends Policy>(policy: T, date: Date, contract_start?: Date | null): T {
  if (!Array.isArray(policy.override)) return policy
  const first_day = period_start(policy, contract_start)
  const day = calendar_day(date.getFullYear(), date.getMonth(), date.getDate())
  let current: Policy = policy
  for (const override of policy.override) {
    const year = readDate(override.year)?.getFullYear()
    if (year === undefined || calendar_day(year, first_day.getMonth(), first_day.getDate()) > day) continue
    current = override
  }
  if (current !== policy) {
    current.observations ??= policy.observations
    current.description ??= policy.description
    current.not_natural_year ??= policy.not_natural_year
    current.not_natural_date ??= policy.not_natural_date
    current._id ??= policy._id
  }
  return current as T
}

function calendar_day(year: number, month: number, day: number): number {
  return year * 10_000 + month * 100 + day
}

/** The day on which the policy's year starts; the year itself does not matter. */
function period_start(policy: Policy, contract_start?: Date | null): Date {
  const new_year = new Date(1970, 0, 1)
  if (policy.period_from_contract) return contract_start ?? new_year
  return (policy.not_natural_year && readDate(policy.not_natural_date)) || new_year
}

const random_digits = () =>
  Math.floor(Math.random() * 2 ** 32)
    .toString(16)
    .padStart(8, '0')

/** A new record identifier: the time in seconds, then chance. */
export function mongoObjectId(): string {
  const seconds = Math.floor(Date.now() / 1000) >>> 0
  return seconds.toString(16) + random_digits() + random_digits()
}
