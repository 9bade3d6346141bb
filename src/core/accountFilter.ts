import type { BackendQuadrantFilter } from './LambdaQuadrantService'
import { rootScope } from './rootScope'

/** The backend's filters name with false what they want. */
export const included = (ids: readonly string[]): Record<string, boolean> =>
  Object.fromEntries(ids.map((id) => [id, false]))

const idsOf = (records: readonly { _id: string }[]) => records.map(({ _id }) => _id)

/** Everything that the user's companies consist of, apart from their people. */
export function wholeGroup(): Pick<BackendQuadrantFilter, 'companies' | 'workplaces' | 'teams'> {
  const companies = rootScope.all_companies ?? []
  const teams = companies.flatMap((company) => company.teams ?? [])
  return {
    companies: included(idsOf(companies)),
    workplaces: included(idsOf(companies.flatMap(({ workplaces = [] }) => workplaces))),
    teams: included(idsOf(teams.filter(({ is_collective }) => !is_collective))),
  }
}
