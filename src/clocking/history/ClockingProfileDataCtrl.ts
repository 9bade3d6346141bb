import { shallowRef, toRaw } from 'vue'
import { fromUTC } from '@/core/dates'
import { rootScope } from '@/core/rootScope'
import { asksBackend, ownAccount } from '../balance/ownAccount'
import type { Presence } from '../ClockingRequest'
import { whenShown } from '@/widgets/screen/whenShown'
import { toHistory, type HistoryEntry } from './historyEntries'

async function presencesOfBackend(): Promise<Presence[]> {
  const dates = { $gte: new Date(0), $lte: new Date() }
  const account = await ownAccount({ dates, group_by: { time: 'day', dimension: 'employees' } })
  return (account?.events ?? [])
    .filter(({ request_type }) => request_type === 'clocking')
    .map((event) => ({
      ...event,
      startDate: fromUTC(event.startDate),
      stopDate: fromUTC(event.stopDate),
      type: event.request_type,
    }))
}

/** Everything that the employee has ever clocked. */
export function ClockingProfileDataCtrl() {
  const history = shallowRef<HistoryEntry[]>([])
  const load = async () =>
    asksBackend() ? presencesOfBackend() : (toRaw(rootScope.employee)?.presences ?? [])
  const loading = whenShown(load, (presences) => {
    history.value = toHistory(presences)
  })
  return { history, ...loading }
}
