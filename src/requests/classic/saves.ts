import { isNewViewsUser } from '@/core/companies'
import { eventBus } from '@/core/eventBus'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { appLoadRequests } from '@/core/requestList'
import { rootScope } from '@/core/rootScope'
import type { Request, RequestAction, RequestDocument } from '@/core/types'
import { breaksTaxes } from '@/expenses/taxLines'
import { t } from '@/l10n/translator'
import { showErrorMessage, showSuccessMessage } from '@/widgets/messages/toasts'
import type { HeldRequest, Save } from '../held/holdRequest'
import { restoreEmptied } from '../held/emptied'
import { forced } from '../held/forced'
import { refusalOf } from '../held/refusal'
import { isBetweenTimes } from '../rules/daysOrHours'
import { showConflicts } from '../conflictsModal'
import { oneStepAtATime, type DialogTexts } from '../confirmations'
import type { RememberedScreen } from './wayBack'

type Changes<Held extends Request = Request> = Save<Held>['changes']

const setApproved =
  (approved: boolean): Changes =>
  (request) =>
    void ((request.data ??= {}).approved = approved)

/** The list that one goes back to shows what has just been stored; whoever has not seen it yet loads it there. */
export async function reloadRequest(stored?: Request): Promise<void> {
  if (isNewViewsUser()) eventBus.emit('reload-requests')
  else if (rootScope.requests)
    await appLoadRequests(stored).catch(() => console.log('The list of requests could not be renewed'))
}

/** Stores the request on the screen: what its fields hold, and the steps of its way to a decision. */
export function savesOf<Held extends Request>(
  held: HeldRequest<Held>,
  screen: RememberedScreen,
  failureText = 'toasts.save_fail',
) {
  const { isBusy, guarded, confirmDialogWithMessages } = oneStepAtATime()

  /** Key of the text that tells why what was typed cannot be stored. */
  const faultOfEdits = (): string | undefined => {
    const request = held.request.value
    if (request && isBetweenTimes(request)) return failureText
    return breaksTaxes(request) ? 'expense_detail.validations.tax_lines_not_total' : undefined
  }

  /** What the user has done last shows by itself that it is stored: he stays, whatever is answered before it. */
  let isStaying = false

  /** True when the backend has what the screen shows; otherwise the user has been told. */
  async function store(step: Save<Held>, isSilent = false): Promise<boolean> {
    isStaying = isSilent
    if (held.request.value) restoreEmptied(held.request.value)
    const fault = (step.action ?? 'save') === 'save' && faultOfEdits()
    if (fault) {
      showErrorMessage(t(fault))
      return false
    }
    // A field that is left saves while the next one is typed into, so only steps hold the screen.
    const holdsScreen = step.action !== undefined && step.action !== 'save'
    // What becomes of a decision is told in any case.
    const isGivenUp = () => !holdsScreen && held.isDropped()
    if (holdsScreen) showLoading()
    const status = held.request.value?.status
    try {
      const stored = await held.save(step)
      void reloadRequest(stored)
      if (isGivenUp()) return true
      if (!isSilent) showSuccessMessage(t('toasts.save_success'))
      // Nobody is led away from a decision that he has just tapped, and which left a field.
      const isDeciding = isBusy.value && !holdsScreen
      // What is typed and not stored keeps him, unless he has decided.
      const isStillAtIt = () => isStaying || (!holdsScreen && held.hasEdits())
      // The user may be on his way elsewhere; that is no failure of the save.
      if (!isSilent && !isDeciding) void screen.leaveOnceStored(stored, isStillAtIt).catch(() => {})
      return true
    } catch (failure) {
      if (isGivenUp()) return false
      const { nothingChanged, isOvertaken, conflicts } = refusalOf(failure)
      const now = held.request.value
      if (isOvertaken || now?.status !== status) {
        showErrorMessage(t('toasts.changed_meanwhile'))
        void reloadRequest(now)
      } else if (conflicts) {
        // Forcing only stores: the backend decides what becomes of the step, and the user stays to see it.
        await showConflicts(conflicts, {
          settled: held.settled,
          forceRequest: () => store({ changes: forced(step.changes) }, isSilent || holdsScreen),
        })
      } else if (!nothingChanged) showErrorMessage(t(failureText))
      return Boolean(nothingChanged)
    } finally {
      if (holdsScreen) hideLoading()
    }
  }

  /** Screens hand their events on: only a plain true value keeps the success quiet. */
  const saveRequest = (silent?: unknown, action: RequestAction = 'save') =>
    store({ action }, Boolean(silent) && typeof silent !== 'object')

  /** For what shows by itself that it has been stored, such as a comment in its conversation; the screen stays. */
  const saveQuietly = (changes?: Changes<Held>) => store({ changes }, true)

  /** The same for an entry in a list to which others add, too. */
  const saveEntry = (changes: Changes<Held>) => store({ changes, addsToList: true }, true)

  const saveRequestWithAction = (action: RequestAction, changes?: Changes<Held>) => store({ action, changes })

  /** Asks first; does nothing while another step is under way. */
  const saveRequestWithConfirmAndAction = (
    texts: DialogTexts,
    action: RequestAction,
    changes?: Changes<Held>,
  ) => guarded(() => confirmDialogWithMessages(texts, () => saveRequestWithAction(action, changes)))

  /** By the document itself: not every stored one is shown, so places in the two lists differ. */
  async function changeDocStatus(
    { type, name }: Pick<RequestDocument, 'type' | 'name'>,
    status: RequestDocument['status'],
  ): Promise<void> {
    const isIt = (one: RequestDocument) => one.type === type && one.name === name
    if (!held.request.value?.documents?.some(isIt)) return
    await store({
      addsToList: true,
      changes(request: Request) {
        for (const document of request.documents?.filter(isIt) ?? []) document.status = status
      },
    })
  }

  return {
    isBusy,
    guarded,
    confirmDialogWithMessages,
    saveRequest,
    saveQuietly,
    saveEntry,
    saveRequestWithAction,
    saveRequestWithConfirmAndAction,
    cancelRequest: (texts: DialogTexts) => saveRequestWithConfirmAndAction(texts, 'cancel'),
    rejectRequest: (texts: DialogTexts) =>
      saveRequestWithConfirmAndAction(texts, 'reject', setApproved(false)),
    approveAndCloseRequest: (texts: DialogTexts) => saveRequestWithConfirmAndAction(texts, 'close'),
    changeDocStatus,
  }
}
