import { computed, reactive, watch, type Ref } from 'vue'
import { KindOfEmployeeService } from '@/core/AccessHelpers'
import { atMost } from '@/core/atMost'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { isItMe } from '@/core/people'
import { rootScope } from '@/core/rootScope'
import { sessionSignal } from '@/core/sessionSpan'
import type { RequestAction } from '@/core/types'
import { dialogTexts, oneStepAtATime } from '@/requests/confirmations'
import { savesOf } from '@/requests/classic/saves'
import { rememberScreen } from '@/requests/classic/wayBack'
import { holdRequest, type Save } from '@/requests/held/holdRequest'
import { givingUp } from '@/requests/held/leaving'
import { leaveField } from '@/widgets/fields/leaveField'
import { showErrorToast } from '@/widgets/messages/toasts'
import { ClockingPickers } from '../ClockingPickers'
import { addManualDescCode, type ClockingRequest, type ClockingWeekEvent } from '../ClockingRequest'
import { clockingRecords } from '../clockingRecords'
import { autoApproveEnabled } from '../clockingRules'
import { shouldBeNotModified } from '../editLock'
import { validateClockingBeforeSave, type ClockingMode } from '../validateClocking'
import { detailAccess } from './detailAccess'
import { keepSeconds } from './keepSeconds'

export interface ClockingDetailOptions {
  clocking: ClockingRequest
  /** How the screen lets clockings be changed; without it they can only be read and decided on. */
  editing?: { mode: ClockingMode; events: () => readonly ClockingWeekEvent[] | undefined }
  /** The history shows clockings as they are. */
  isReadOnly?: boolean
  /** The record has come anew from the backend. */
  onStored?: () => void
}

/** One clocking in full: its owner corrects or cancels it, whoever leads him decides on it. */
export function ClockingDetailCtrl(options: ClockingDetailOptions, close: () => void) {
  const { editing, isReadOnly = false } = options
  const held = holdRequest(clockingRecords)
  held.open(options.clocking)
  const clocking = held.request as Ref<ClockingRequest>
  const saves = savesOf(held, rememberScreen(), 'toasts.update_fail')
  watch(
    () => clocking.value._original,
    () => options.onStored?.(),
  )

  const owner = options.clocking.employees_id ?? ''
  const isMine = isItMe(owner)
  const isLocked =
    isReadOnly ||
    shouldBeNotModified(
      options.clocking,
      rootScope.company,
      isMine,
      KindOfEmployeeService.isTeamLeaderOf(owner),
      KindOfEmployeeService.isAdmin(),
    )
  const access = computed(() =>
    detailAccess(clocking.value, { isMine, isLocked, canStore: Boolean(editing) }),
  )

  async function isValid(silent: boolean): Promise<boolean> {
    if (!editing) return false
    // Of a clocking that is too old nothing can be changed but its notes and tasks, which are always right.
    if (isLocked) return true
    const circumstances = { mode: editing.mode, events: editing.events() }
    return validateClockingBeforeSave(clocking.value, circumstances, silent)
  }

  function isEdited(): boolean {
    keepSeconds(clocking.value)
    return held.hasEdits()
  }

  let fieldSave = Promise.resolve(true)

  /** After a field has been left: what cannot be stored yet waits for the next one. */
  async function blurSave(): Promise<void> {
    // Closing the detail stores what was typed by itself.
    if (saves.isBusy.value || closing.isBusy.value) return
    if (isEdited() && (await isValid(true))) await (fieldSave = saves.saveRequest())
  }

  async function refreshDetailRequest(): Promise<void> {
    try {
      await held.load(clocking.value._id!)
    } catch {
      showErrorToast()
    }
  }

  const mayGiveUp = givingUp(held)

  /** A line that hangs must not hold him here for minutes: then nothing is known. */
  function inTime(save: Promise<boolean>): Promise<boolean | undefined> {
    showLoading()
    return atMost(save).finally(() => hideLoading())
  }

  async function isStored(): Promise<boolean | undefined> {
    // The tap that closes the detail may have left a field, whose save has told by now how it has ended.
    const hasSaved = held.isSaving.value ? await inTime(held.settled().then(() => fieldSave)) : true
    if (hasSaved === undefined) return undefined
    if (!editing || clocking.value.status !== 'pending') return true
    const edited = isEdited()
    const valid = await isValid(!edited && access.value.needsReopening)
    return !edited || (valid && hasSaved && inTime(saves.saveRequest()))
  }

  async function leave(): Promise<void> {
    const session = sessionSignal()
    // A field may hold back what is typed until it is left.
    await leaveField()
    const stores = await isStored()
    if (stores || (!session.aborted && (await mayGiveUp(stores === undefined)))) close()
  }
  const closing = oneStepAtATime()
  // Also while a decision hangs.
  const closeClockingDetail = () => closing.guarded(leave)

  const step =
    (family: string, action: RequestAction, changes?: Save<ClockingRequest>['changes']) =>
    (): Promise<unknown> =>
      saves.saveRequestWithConfirmAndAction(dialogTexts(`clocking_detail.${family}`), action, changes)

  const turnManual = (request: ClockingRequest) => {
    request.auto2manual = true
    addManualDescCode(request, 'MODIFIED_CLOCKING_DETAIL')
  }
  const askToModify = step('modify_warning_message', 'reopen', turnManual)

  return {
    clocking,
    isMine,
    isLocked,
    access,
    pickers: ClockingPickers({ isLocked: () => isLocked, current: () => clocking.value, store: blurSave }),
    blurSave,
    refreshDetailRequest,
    /** For the clocking's comments and history. */
    screen: reactive({
      request: held.request,
      refreshRequest: refreshDetailRequest,
      saveEntry: saves.saveEntry,
    }),
    closeClockingDetail,
    modifyClocking: () =>
      autoApproveEnabled()
        ? saves.guarded(() => saves.saveRequestWithAction('reopen', turnManual))
        : askToModify(),
    cancelClocking: step('cancel_warning_message', 'cancel'),
    rejectClocking: step('reject_warning_message', 'reject'),
    approveClocking: step('approve_warning_message', 'close'),
  }
}
