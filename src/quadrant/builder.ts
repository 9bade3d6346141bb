import { create_aggregation_template } from './aggregation'
import { group_quadrant } from './grouping'
import { no_workers_fn } from './reduction'
import { endOfDay, readDate, startOfDay } from './time'
import type {
  Calendar,
  NoWorkersAggregation,
  QuadrantCompany,
  QuadrantEmployee,
  QuadrantFilter,
  QuadrantResult,
} from './types'
import { copy_with_dates, records_of, working_copy } from './wallClock'
import { drop_frontier_holidays, resolve_holidays } from './windowHolidays'
import { digest_worker } from './worker'
import { CompanyDirectory, working_employee } from './workingEmployee'

type OneOrMany<T> = T | T[]
type GivenDate = Date | string | { toJSON(): string }

/** The filter as callers write it: its dates may also be texts or values of a date library. */
export interface GivenFilter extends Omit<QuadrantFilter, 'dates'> {
  dates: { $gte: GivenDate; $lte: GivenDate }
}

export type BuildArguments = [
  employees: OneOrMany<QuadrantEmployee> | null | undefined,
  companies: OneOrMany<QuadrantCompany>,
  quadrant_filter: GivenFilter,
  calendars: Calendar[],
  mutate?: boolean,
]

/** The time account of the employees for the filter's window, computed anew. */
export function build(
  ...[employees, companies, quadrant_filter, calendars, mutate]: BuildArguments
): QuadrantResult {
  if (!calendars) throw new Error('No calendars')
  if (!companies) throw new Error('no companies')
  const filter = working_filter(quadrant_filter)

  const given_companies = records_of(as_list(companies))
  const working_companies = given_companies.map((company) => with_all_lists(working_copy(company, mutate)))
  const { resolved_calendars, festive_titles } = resolve_holidays(
    working_companies,
    records_of(calendars),
    filter.dates,
  )

  const context = {
    directories: new Map(
      working_companies.map((company) => [String(company._id), new CompanyDirectory(company)]),
    ),
    calculate_compensated: given_companies.some((company) => company.parametrization?.calculate_compensated),
    hidden_requests: new Set((filter.objects ?? []).map(String)),
    mutate: Boolean(mutate),
  }
  const result: QuadrantResult = {
    totals: create_aggregation_template(),
    quadrant_filter: filter,
    workers: [],
    days: {},
  }
  // One after the other, so that of thousands of copies only one is held at a time.
  result.workers = as_list(employees ?? [])
    .filter(Boolean)
    .map((employee) =>
      digest_worker(working_employee(employee, context), filter, result, resolved_calendars, festive_titles),
    )
  result.totals.worker_count = result.workers.length
  result.totals_days_count = Object.keys(result.days).length
  result.no_workers = working_companies
    .map(no_workers_fn(filter))
    .filter((bucket): bucket is NoWorkersAggregation => Boolean(bucket))

  if (filter.group_by) {
    group_quadrant(result, filter)
    result.dimension_array = Object.values(result.dimension ?? {})
  }
  drop_frontier_holidays(working_companies)
  return result
}

const as_list = <T>(value: OneOrMany<T>): T[] => (Array.isArray(value) ? value : [value])

/** A company without settings is accounted by the defaults of each of them. */
const with_all_lists = (company: QuadrantCompany): QuadrantCompany => ({
  ...company,
  parametrization: company.parametrization ?? {},
  calendars: records_of(company.calendars),
  workplaces: records_of(company.workplaces),
  teams: records_of(company.teams),
  projects: records_of(company.projects),
  schedules: records_of(company.schedules),
  sequence_templates: records_of(company.sequence_templates),
  vacation_contract_data: records_of(company.vacation_contract_data),
  shifts: records_of(company.shifts),
  deleted_shifts: records_of(company.deleted_shifts),
})

const ALL_KINDS = {
  absence: false,
  unpaid_leave: false,
  personal_matter: false,
  sickness: false,
  vacation: false,
  remoting: false,
  festive: false,
  free: false,
  overtime: false,
  presence: false,
}

/** The engine's own copy of the filter, with the window widened to whole days. */
function working_filter(given: GivenFilter): QuadrantFilter {
  const filter = given && copy_with_dates(given)
  const first = working_date(filter?.dates?.$gte)
  const last = working_date(filter?.dates?.$lte)
  if (!first || !last) throw new Error('date filter is mandatory')
  return {
    ...filter,
    dates: { $gte: startOfDay(first), $lte: endOfDay(last) },
    types: filter.types ?? { ...ALL_KINDS },
    hidden_projects: [],
    hidden_locations: [],
  }
}

/** A date in whose time somebody may work: counting the days to a slip such as the year 20244 would never end. */
function working_date(value: unknown): Date | undefined {
  const date = readDate(value)
  const year = date?.getFullYear() ?? 0
  return year >= 1900 && year < 2200 ? date : undefined
}
