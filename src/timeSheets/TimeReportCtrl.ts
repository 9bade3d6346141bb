import { computed, reactive } from 'vue'
import { projectOf } from '@/core/projects'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { cancellableSteps } from '@/requests/classic/cancellableSteps'
import { dialogTexts } from '@/requests/confirmations'

/** Hours worked on a day, on their screen and while they are reported. */
export function TimeReportCtrl(screen: AnyRequest) {
  const steps = cancellableSteps(screen, (question) =>
    dialogTexts(`time_report_detail.${question}_warning_message`),
  )

  async function pickProject(): Promise<void> {
    if (!screen.mayEdit) return
    const current = projectOf(screen.data.time_report_project, screen.company?.projects)
    await screen.pickCodeWithModal('project', 'data.time_report_project', 'accountProject', current)
  }

  return reactive({
    /** The end may come before the start: then the work has gone on into the next day. */
    isInvalidTimeReport: computed(() => {
      const { startDate, startTime, endTime } = screen.data
      return !startDate || !startTime || !endTime
    }),
    pickProject,
    cancelTimeReport: steps.cancel,
    approveTimeReport: steps.approve,
    rejectTimeReport: steps.reject,
    // No text asks about these two.
    confirmCancellation: () => screen.guarded(() => screen.saveRequestWithAction('accept_cancellation')),
    rejectCancellation: () => screen.guarded(() => screen.saveRequestWithAction('reject_cancellation')),
  })
}
export type TimeReport = ReturnType<typeof TimeReportCtrl>
