import { displayDescriptionFromProjectCode } from '@/core/labels'
import { projectOf } from '@/core/projects'
import { t } from '@/l10n/translator'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { dialogTexts } from '@/requests/confirmations'
import { hasNeededProject } from '@/requests/classic/wayBack'

/** What an expense of any kind goes through; each kind asks in its own words. */
export function ExpenseSteps(any: AnyRequest, texts: `${'expense' | 'mileage' | 'allowance'}_detail`) {
  return {
    approve: () =>
      any.guarded(async () => {
        if (await hasNeededProject(any.request)) await any.saveRequestWithAction('close')
      }),
    reject: () => any.rejectRequest(dialogTexts(`${texts}.reject_warning_message`)),
    cancel: () => any.cancelRequest(dialogTexts(`${texts}.cancel_warning_message`)),
  }
}

/** Whoever looks at a pending expense may say to which project it belongs. */
export async function pickProject(any: AnyRequest): Promise<void> {
  if (!any.isPending) return
  const current = projectOf(any.data.project, any.company?.projects)
  await any.pickCodeWithModal('project', 'data.project', 'accountProject', current)
}

export const projectName = (any: AnyRequest): string | undefined =>
  displayDescriptionFromProjectCode(any.data.project, any.request?.companies_id)

/** Of somebody else's it says whose it is; nothing while that person is not known. */
export function titleOfExpense(any: AnyRequest, own: string, of: string): string {
  if (!any.request || any.isOwn) return t(own)
  return any.ownerFirstName ? `${t(of)} ${any.ownerFirstName}` : ''
}
