import { displayDescriptionFromProjectCode } from '@/core/labels'
import { projectOf } from '@/core/projects'
import { t } from '@/l10n/translator'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { dialogTexts } from '@/requests/confirmations'
import { hasNeededProject } from '@/requests/classic/wayBack'

/** What an expense of any kind goes through; each kind asks in its own words. */
export function ExpenseSteps(screen: AnyRequest, texts: `${'expense' | 'mileage' | 'allowance'}_detail`) {
  return {
    approve: () =>
      screen.guarded(async () => {
        if (await hasNeededProject(screen.request)) await screen.saveRequestWithAction('close')
      }),
    reject: () => screen.rejectRequest(dialogTexts(`${texts}.reject_warning_message`)),
    cancel: () => screen.cancelRequest(dialogTexts(`${texts}.cancel_warning_message`)),
  }
}

/** Whoever looks at a pending expense may say to which project it belongs. */
export async function pickProject(screen: AnyRequest): Promise<void> {
  if (!screen.isPending) return
  const current = projectOf(screen.data.project, screen.company?.projects)
  await screen.pickCodeWithModal('project', 'data.project', 'accountProject', current)
}

export const projectName = (screen: AnyRequest): string | undefined =>
  displayDescriptionFromProjectCode(screen.data.project, screen.request?.companies_id)

/** Of somebody else's it says whose it is; nothing while that person is not known. */
export function titleOfExpense(screen: AnyRequest, own: string, of: string): string {
  if (!screen.request || screen.isOwn) return t(own)
  return screen.ownerFirstName ? `${t(of)} ${screen.ownerFirstName}` : ''
}
