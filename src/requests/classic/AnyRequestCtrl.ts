import { onIonViewWillEnter } from '@ionic/vue'
import { computed, onScopeDispose, reactive, ref } from 'vue'
import { CrudService } from '@/core/CrudService'
import { setStoreAndLeave, stateParams } from '@/core/navigation'
import { ownRecordIn } from '@/core/people'
import { get_employee_projects } from '@/core/projects'
import { rootScope } from '@/core/rootScope'
import type { Project, Request, RequestData } from '@/core/types'
import { t } from '@/l10n/translator'
import { showErrorMessage } from '@/widgets/messages/toasts'
import { holdRequest } from '../held/holdRequest'
import { leavingOf } from '@/requests/held/leaving'
import { isBetweenTimes, useHours } from '../rules/daysOrHours'
import { attachmentsOf } from './attachments'
import { codeChoice } from './codeChoice'
import { endChosen, startChosen } from './dateRanges'
import { reloadRequest, savesOf } from './saves'
import { standingOf } from './standing'
import { submissionOf } from './submission'
import { hasNeededProject, rememberScreen } from './wayBack'

const requests = new CrudService<Request>('requests')
const client = {
  detail: (id: string) =>
    requests.detail(id, rootScope.has_related_companies ? { related_companies: true } : {}),
  upsert: (request: Request, params: Record<string, unknown>) => requests.upsert(request, params),
}

interface Creation {
  /** Puts away the form of a new request. */
  removeModal(): Promise<void>
}

/**
 * What every classic screen of a request knows and can do; the controller of its kind gets this and adds the rest. A
 * detail screen reads the request that its address names; the form of a new one says how it is put away.
 */
export function AnyRequestCtrl(creation?: Creation) {
  const held = holdRequest(client)
  const { request } = held
  const screen = rememberScreen()
  const attachments = attachmentsOf(held)
  async function removeModal(): Promise<void> {
    await creation?.removeModal()
    attachments.clearAttachments()
  }
  const saves = savesOf(held, screen)
  const submission = submissionOf(held, saves, {
    uploadNewAttachments: attachments.uploadNewAttachments,
    removeModal,
  })
  /** Nothing to show, and a button to try again. */
  const hasFailed = ref(false)

  async function refreshRequest(): Promise<void> {
    if (!screen.id) return
    hasFailed.value = false
    try {
      await held.load(screen.id)
    } catch {
      hasFailed.value = !request.value
      showErrorMessage(t('toasts.error_try_again'))
    }
  }

  // Some screens open only once their request has arrived; asking for it again would make the user wait twice.
  const fetched = creation ? undefined : (stateParams().request as Request | undefined)
  let isFresh = Boolean(fetched && fetched._id === screen.id)
  if (isFresh) held.open(fetched)
  const enter = () => {
    if (!isFresh) return refreshRequest()
    isFresh = false
  }
  if (!creation) onIonViewWillEnter(enter)

  const standing = standingOf(() => request.value)
  // What was typed into a request that others have decided on meanwhile can't be stored any more.
  const storeAndLeave = leavingOf(held, async () => !standing.isPending.value || saves.saveRequest())
  if (!creation) onScopeDispose(setStoreAndLeave((asks) => screen.whileLedAway(() => storeAndLeave(asks))))

  async function goBackAndSave(): Promise<void> {
    if (!(await hasNeededProject(request.value))) return
    if (!(await storeAndLeave()) || !screen.isShown()) return
    rootScope.hideTabs = false
    await screen.leave()
  }

  const hours = ref(false)
  function showHours(byHours: boolean): void {
    hours.value = byHours
    useHours(request.value?.data, byHours)
  }
  /** A field that is left stores what it holds; the form of a new request is sent as a whole. */
  async function fieldLeft(): Promise<void> {
    if (!creation && request.value?._id && !isBetweenTimes(request.value)) await saves.saveRequest()
  }

  const withData = (work: (data: NonNullable<Request['data']>) => void) => () => {
    if (request.value) work((request.value.data ??= {}))
  }

  const ownProjects = computed(() => {
    const company = standing.company.value
    return get_employee_projects(ownRecordIn(company?._id), company)
  })
  /** The projects of the signed-in employee; all of them while none is known to be his. */
  const onlyCurrentEmployeeProjects = ({ accountProject }: Project): boolean =>
    ownProjects.value?.includes(accountProject) ?? true

  const choice = codeChoice({
    request: () => request.value,
    saveRequest: saves.saveRequest,
    onlyCurrentEmployeeProjects,
  })

  return reactive({
    request,
    /** The form of a new request: also when that is stored already, and only a picture has not arrived. */
    isForm: Boolean(creation),
    isSaving: held.isSaving,
    hasFailed,
    open: held.open,
    adopt: held.adopt,
    refreshRequest,
    reloadRequest,
    /** Stores a step without telling anybody: for kinds that have their own words for its outcome. */
    take: held.save,
    ...saves,
    save: saves.saveRequest,
    ...submission,
    ...attachments,
    removeModal,
    goBackAndSave,
    /** The fields of the request's kind. */
    data: computed<RequestData>(() => request.value?.data ?? {}),
    /** For the parts of a screen, which are handed this and write into it nowhere else. */
    edit: (change: (record: Request) => void) => void (request.value && change(request.value)),
    fieldLeft,
    /** Counts the steps that the user has taken through a form in steps. */
    next: () => void (request.value?.mobile_step !== undefined && request.value.mobile_step++),
    ...standing,
    hours,
    showHours,
    validateStartDate: withData((data) => startChosen(data, 'startDate', 'endDate')),
    validateEndDate: withData((data) => endChosen(data, 'startDate', 'endDate')),
    validateStartTime: withData((data) => startChosen(data, 'startTime', 'endTime')),
    validateEndTime: withData((data) => endChosen(data, 'startTime', 'endTime')),
    onlyCurrentEmployeeProjects,
    ...choice,
  })
}
export type AnyRequest = ReturnType<typeof AnyRequestCtrl>

/** What the conversation and the history of a request need of the screen that leads to them. */
export type ShownRequest = Pick<AnyRequest, 'request' | 'refreshRequest' | 'saveEntry'>
