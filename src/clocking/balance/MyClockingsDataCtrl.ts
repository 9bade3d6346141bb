import dayjs from 'dayjs'
import { ref, shallowRef } from 'vue'
import { go, screenState } from '@/core/navigation'
import { whenShown } from '@/widgets/screen/whenShown'
import { balanceRows, type BalanceRow } from './balanceRows'
import { ownAccount } from './ownAccount'

type Figure = number | '-' | undefined

/** The employee's hours and what they owe or are owed: this year's, and each month's since the beginning. */
export function MyClockingsDataCtrl() {
  const balance = ref<{ worked_hours: Figure; measured_overtime_hours: Figure; actual_year: string }>({
    worked_hours: 0,
    measured_overtime_hours: 0,
    actual_year: '',
  })
  const clockings_by_month = shallowRef<BalanceRow[]>([])

  const load = () => {
    const now = new Date()
    const newYear = new Date(now.getFullYear(), 0, 1)
    return Promise.all([
      ownAccount({
        dates: { $gte: new Date(0), $lte: now },
        group_by: { time: 'month', dimension: 'employees' },
      }),
      ownAccount({ dates: { $gte: newYear, $lte: now }, group_by: { time: 'year' } }),
    ])
  }

  const loading = whenShown(load, ([months, year]) => {
    clockings_by_month.value = balanceRows(months?.period, 'MMMM - YYYY')
    const thisYear = dayjs().format('YYYY')
    const isKnown = Object.keys(months?.period ?? {}).some((key) => key.startsWith(thisYear))
    balance.value = {
      worked_hours: year?.worked_hours ?? '-',
      measured_overtime_hours: year?.measured_overtime_hours ?? '-',
      actual_year: isKnown ? thisYear : balance.value.actual_year,
    }
  })

  return {
    balance,
    clockings_by_month,
    ...loading,
    navigateClockingDetail: ({ key }: BalanceRow) =>
      go(screenState('profile_my_clockings_month'), { clocking_month: key }),
  }
}
