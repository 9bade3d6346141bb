import dayjs from 'dayjs'
import { shallowRef } from 'vue'
import { stateParams } from '@/core/navigation'
import { whenShown } from '@/widgets/screen/whenShown'
import { balanceRows, type BalanceRow } from './balanceRows'
import { ownAccount } from './ownAccount'

/** The days of one month with the hours worked and the balance of each. */
export function MyClockingsMonthDataCtrl() {
  const month = dayjs((stateParams().clocking_month as string | null) ?? undefined)
  const month_clockings = shallowRef<BalanceRow[]>([])

  const dates = { $gte: month.startOf('month').toDate(), $lte: month.endOf('month').toDate() }
  const load = () => ownAccount({ dates, group_by: { time: 'day', dimension: 'employees' } })

  const loading = whenShown(load, (account) => {
    month_clockings.value = balanceRows(account?.days, 'LL')
  })

  return { month_clockings, ...loading }
}
