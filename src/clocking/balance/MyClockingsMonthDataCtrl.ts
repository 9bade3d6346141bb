import dayjs from 'dayjs'
import { shallowRef } from 'vue'
import { toUTC } from '@/core/dates'
import { stateParams } from '@/core/navigation'
import { whenShown } from '@/widgets/screen/whenShown'
import { balanceRows, type BalanceRow } from './balanceRows'
import { asksBackend, ownAccount } from './ownAccount'

/** The days of one month with the hours worked and the balance of each. */
export function MyClockingsMonthDataCtrl() {
  const month = dayjs((stateParams().clocking_month as string | null) ?? undefined)
  const month_clockings = shallowRef<BalanceRow[]>([])

  const load = () => {
    const bounds = [month.startOf('month').toDate(), month.endOf('month').toDate()]
    // The backend counts by the clock on the wall, wherever the phone is.
    const [$gte, $lte] = asksBackend() ? bounds.map((date) => toUTC(date)) : bounds
    return ownAccount({ dates: { $gte, $lte }, group_by: { time: 'day', dimension: 'employees' } })
  }

  const loading = whenShown(load, (account) => {
    month_clockings.value = balanceRows(account?.days, 'LL')
  })

  return { month_clockings, ...loading }
}
