import { reactive, watch } from 'vue'
import { calendarDay, toUTC } from '@/core/dates'
import { httpEndpoint } from '@/core/backendAddress'
import { componentHttp } from '@/core/http'
import type { Request } from '@/core/types'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { isWithdrawn } from '@/requests/rules/status'
import { daysLeft } from './balanceTexts'

interface VacationBalance {
  /** Days left at the end of the year and today. */
  pending_eoy?: number
  pending_today?: number
  allow_vacation_fraction?: boolean
  /** The code of the rule that forbids the chosen days. */
  blocking?: string | false
}

const hasDates = ({ data }: Request) => Boolean(data?.startDate && data.endDate)

/** What the backend has to know of a request to count it; one that takes no days is not sent. */
function countedRequest(request: Request, companies_id: string | undefined) {
  if (!hasDates(request) || isWithdrawn(request)) return null
  const days = {
    startDate: toUTC(calendarDay(request.data!.startDate)),
    endDate: toUTC(calendarDay(request.data!.endDate)),
  }
  const { _id, data, employees_id, fraction } = request
  return { _id, data: { ...data, ...days }, ...days, employees_id, companies_id, fraction }
}

/** How many days are left with the vacation on the screen, asked anew whenever it changes. */
export function vacationBalance(screen: AnyRequest) {
  const balance = reactive({
    isLoading: false,
    pending_days_value: undefined as string | undefined,
    pending_days_now: undefined as string | undefined,
    vacation_fraction_allowed_by_policy: false,
    /** The key of the text that says why the chosen days cannot be taken. */
    vacationsBlockedAlert: undefined as string | undefined,
  })
  // What a former form has heard says nothing about this one.
  screen.pending_days = undefined
  let latest = 0

  function show({ pending_eoy, pending_today, allow_vacation_fraction, blocking }: VacationBalance): void {
    const allowsHalfDays = Boolean(allow_vacation_fraction)
    balance.vacation_fraction_allowed_by_policy = allowsHalfDays
    balance.pending_days_value =
      typeof pending_eoy === 'number' ? daysLeft(pending_eoy, allowsHalfDays) : undefined
    balance.pending_days_now = typeof pending_today === 'number' ? daysLeft(pending_today, true) : undefined
    balance.vacationsBlockedAlert = blocking ? `request-blocked.${blocking}` : undefined
    screen.pending_days = Number(balance.pending_days_value ?? 0)
  }

  async function loadVacationBalance(): Promise<void> {
    const { request } = screen
    if (!request || screen.company?.parametrization.hide_vacation_balance) return
    const lookup = ++latest
    const companies_id = screen.company?._id
    if (!hasDates(request)) balance.vacationsBlockedAlert = undefined
    balance.isLoading = true
    try {
      const { data } = await componentHttp.post<VacationBalance>(`${httpEndpoint()}/dashboard/vacations/`, {
        current_request: countedRequest(request, companies_id),
        employees_id: request.employees_id,
        companies_id,
      })
      // An answer about days that were chosen before says nothing any more.
      if (lookup === latest) show(data)
    } catch {
      console.log('The vacation balance could not be read')
    } finally {
      if (lookup === latest) balance.isLoading = false
    }
  }

  watch(
    // A stored request is replaced by each answer of the backend.
    () => [
      screen.request,
      screen.data.startDate?.getTime(),
      screen.data.endDate?.getTime(),
      Boolean(screen.request?.fraction),
    ],
    loadVacationBalance,
    { immediate: true },
  )

  return balance
}
export type VacationBalanceShown = ReturnType<typeof vacationBalance>
