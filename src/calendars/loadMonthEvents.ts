import { included, wholeGroup } from '@/core/accountFilter'
import { toUTC } from '@/core/dates'
import { LambdaQuadrantService } from '@/core/LambdaQuadrantService'
import { rootScope } from '@/core/rootScope'
import { nextTurn } from '@/core/slices'
import { formatQuadrantEvents, type CalendarEvent } from './CalendarEvent'
import { dayOf } from './monthDays'

const kinds = [
  ...['absence', 'unpaid_leave', 'sickness', 'vacation', 'personal_matter', 'remoting'],
  ...['festive', 'free', 'overtime', 'presence', 'custom_vek'],
]

/** What everybody does in the month of that date. The backend leaves out what the user may not see. */
export async function loadMonthEvents(date: Date): Promise<CalendarEvent[]> {
  const { ref_map } = await LambdaQuadrantService.get({
    transform_mode: 'calendar_events',
    dates: { $gte: toUTC(dayOf(date, 0, 1)), $lte: toUTC(new Date(+dayOf(date, 1, 1) - 1)) },
    group_by: { time: 'day', dimension: 'employees' },
    types: included(kinds),
    ...wholeGroup(),
    people: included((rootScope.all_people ?? []).map(({ _id }) => _id)),
  })
  // Reading the reply, understanding it and drawing it are a moment's work each.
  await nextTurn()
  const events = await formatQuadrantEvents(ref_map?.events ?? {})
  await nextTurn()
  return events
}
