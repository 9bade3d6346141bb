import { computed, reactive } from 'vue'
import { get_calendar } from '@/core/holidayCalendar'
import { ownRecordIn } from '@/core/people'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { cancellableSteps } from '@/requests/classic/cancellableSteps'
import { dialogTexts } from '@/requests/confirmations'
import { vacationBalance } from './vacation/vacationBalance'

const texts = (question: string) => dialogTexts(`vacation_detail.${question}_warning_message`)

/** A vacation, on its screen and while it is filed: what it leaves of the year's days, and the decisions about it. */
export function VacationCtrl(screen: AnyRequest) {
  const balance = vacationBalance(screen)
  const { cancel, reject, confirmCancellation, rejectCancellation, reopenRequest } = cancellableSteps(
    screen,
    texts,
  )

  /** What the user's own vacation policy says, also to whoever decides about others' vacations. */
  const observations = computed(() => {
    const own = ownRecordIn(screen.company?._id)
    return own && get_calendar(own, screen.company).contract_data?.observations
  })

  /** Asks only when the employee would take days of the next year. */
  const approveVacation = () =>
    screen.guarded(async () => {
      const approve = () => screen.saveRequestWithAction('close')
      if (Number(balance.pending_days_value) < 0)
        await screen.confirmDialogWithMessages(texts('approve_negative_request'), approve)
      else await approve()
    })

  return reactive({
    balance,
    observations,
    isInvalidVacation: computed(() => !screen.data.startDate || !screen.data.endDate),
    /** What the chosen days cost has to be known first: it may take a question, or forbid them. */
    isUndecided: computed(() => balance.isLoading || Boolean(balance.vacationsBlockedAlert)),
    cancelVacation: cancel,
    approveVacation,
    rejectVacation: reject,
    confirmCancellation,
    rejectCancellation,
    reopenRequest,
  })
}
export type Vacation = ReturnType<typeof VacationCtrl>
