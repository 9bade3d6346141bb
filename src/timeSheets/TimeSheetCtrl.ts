import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { cancellableSteps } from '@/requests/classic/cancellableSteps'
import { dialogTexts } from '@/requests/confirmations'

/** Pictures of a time sheet on paper, on their way to whoever checks them. */
export function TimeSheetCtrl(screen: AnyRequest) {
  const { cancel, approve, reject } = cancellableSteps(screen, (question) =>
    dialogTexts(`time_sheet.${question}_warning_message`),
  )
  return { cancel, approve, reject }
}
