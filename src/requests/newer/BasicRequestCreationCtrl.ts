import { computed, onScopeDispose } from 'vue'
import { appStore } from '@/core/appStore'
import { getCompany } from '@/core/companies'
import { snapshotOf } from '@/core/dates'
import { projectOf } from '@/core/projects'
import type { Request } from '@/core/types'
import { checkTaxLinesFilled, taxesMatchTotal } from '@/expenses/taxLines'
import { i18n } from '@/l10n/translator'
import { showErrorMessage } from '@/widgets/messages/toasts'
import { factsOf, takesPictures } from '../kinds'
import { lacksProject, needsProject } from '../rules/neededProject'
import { completeDays } from '../rules/daysOrHours'
import { keepUnsent, takeUnsent } from '@/held/unsent'
import { newRequestTemplate } from '../rules/newRequestTemplate'
import { isIncomplete, isTooEarlyForPictures } from './creationRules'
import { NewerRequestCtrl } from './NewerRequestCtrl'
import { pictureUploadOf } from './pictureUpload'

interface Host {
  reload(): void
  remove(): void
}

/** Filing a request in the newer views. The form stays until it is stored. */
export function BasicRequestCreationCtrl(kind: string, host: Host) {
  const { company, employee } = appStore.state
  const settings = company.parametrization ?? {}
  const facts = factsOf(kind)
  const held = NewerRequestCtrl({ onAnswer: host.reload, leave: host.remove })
  const { request, open, store, isSaving } = held
  const blank = newRequestTemplate[kind]?.(employee, company)
  // The user may come to another company, by a notification, before he sends it.
  open(takeUnsent(kind) ?? (blank && { ...blank, companies_id: blank.companies_id ?? company._id }))
  // Its first picture may have stored it, and it may have been typed into since.
  const isEdited = () =>
    JSON.stringify(snapshotOf(request.value)) !== JSON.stringify(request.value?._original)
  onScopeDispose(keepUnsent(kind, () => request.value, isEdited))

  const storeRequest = (onForced?: () => void) =>
    store(
      {
        action: facts.isDoneOnceSent ? 'close' : 'save',
        changes: kind === 'sickness' ? ({ data }) => data && completeDays(data) : undefined,
      },
      onForced,
    )

  async function save(): Promise<void> {
    if (isSaving.value || !request.value) return
    if (await storeRequest(host.remove)) host.remove()
  }

  /** The lines stay as edited; the form cannot be sent before they add up. */
  function checkTaxLines(): void {
    const data = request.value?.data ?? {}
    if (!checkTaxLinesFilled(data)) showErrorMessage(i18n.t('expense_detail.validations.fill_tax_lines'))
    else if (!taxesMatchTotal(data)) {
      showErrorMessage(i18n.t('expense_detail.validations.tax_lines_not_total'))
    }
  }

  const checking = (check: typeof isIncomplete) =>
    computed(() => !request.value || check(kind, request.value as Request, settings))

  const incomplete = checking(isIncomplete)

  return {
    request,
    sendPicture: pictureUploadOf(held, () => storeRequest()),
    removeDocument: held.removeDocument,
    isSending: isSaving,
    save,
    checkTaxLines,
    isIncomplete: computed(() => incomplete.value || lacksProject(request.value)),
    needsProject: computed(() => needsProject(request.value)),
    isTooEarlyForPictures: checking(isTooEarlyForPictures),
    takesPictures: takesPictures(kind, settings),
    hasProject: Boolean(facts.hasProject),
    project: computed(
      () =>
        projectOf(request.value?.data?.project, getCompany(request.value?.companies_id)?.projects)
          ?.description,
    ),
  }
}
