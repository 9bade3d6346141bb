import { go, hasScreen, screenState } from '@/core/navigation'
import { LoadDataService } from '@/shell/session/LoadDataService'
import { openClockingDetail } from '../detail/openClockingDetail'
import type { TeamDayGroup } from './teamDays'

/** One clocking shows at once, several as a list to choose from. */
export async function openTeamDay(
  { clockings }: TeamDayGroup,
  openOne: (requestId: string | undefined) => Promise<void> = openFromList,
): Promise<void> {
  if (clockings.length > 1) await go(screenState('clocking_person_detail'), { clockings })
  else if (clockings[0].type !== 'time_report') await openOne(clockings[0].request_id)
}

/** The lists behind keep what they were opened with; the team's week learns of a decision. */
export async function openFromList(requestId: string | undefined): Promise<void> {
  if (!requestId || !(await openClockingDetail(requestId, {}, 'toasts.clocking_search_fail'))) return
  await LoadDataService.loadEmployees().catch(() => console.log('The people could not be read again'))
}

/** Everybody's clockings of a day. */
export function openWholeTeam(clockings: readonly TeamDayGroup[]): Promise<void> {
  const sideMenu = 'app.all_team_clockings_list'
  return go(hasScreen(sideMenu) ? sideMenu : screenState('all_team_clockings_list'), { clockings })
}
