import { computed, onScopeDispose, ref } from 'vue'
import { actsFor, leadsIn, resolveAutoApprove } from '@/core/AccessHelpers'
import { getCompany } from '@/core/companies'
import type { QueryParams } from '@/core/http'
import { setStoreAndLeave } from '@/core/navigation'
import { projectOf } from '@/core/projects'
import { rootScope } from '@/core/rootScope'
import type { Request, RequestAction, RequestComment } from '@/core/types'
import { taxesMatchTotal } from '@/expenses/taxLines'
import { isItMe } from '@/core/people'
import { i18n } from '@/l10n/translator'
import { showConfirm } from '@/platform/dialogs'
import { showErrorMessage, showErrorToast } from '@/widgets/messages/toasts'
import { withComment } from '../comments/commentField'
import { oneStepAtATime } from '../confirmations'
import { restoreEmptied } from '../held/emptied'
import { leavingOf } from '@/requests/held/leaving'
import { kindOf, takesPictures } from '../kinds'
import { canApproveByPolicy, shouldShowApprovalInfo } from '../rules/approvalPolicy'
import { hasWrongSpan, isBetweenTimes } from '../rules/daysOrHours'
import { plainStatus } from '../rules/status'
import { decisionsOf, isStoredByFields, type Decision, type DecisionRules } from './decisions'
import { NewerRequestCtrl } from './NewerRequestCtrl'
import { canEdit } from './ownership'
import { pictureUploadOf } from './pictureUpload'

/** Where a detail view differs from the usual one. */
interface Particulars {
  rules?: DecisionRules
  /** Whether something has to be mended before the request is saved or approved. */
  hasFaults?(request: Request): boolean
  /** What goes with each reading of the request. */
  query?: QueryParams
}

/** Overtime may have been filed without saying how long it took. */
const hasInvalidDates = (request: Request) =>
  request.type === 'overtime' ? isBetweenTimes(request) : hasWrongSpan(request)

/** What a newer detail view of a request knows and can do. */
export function BasicRequestCtrl(
  requestId: string,
  onAnswer: () => void,
  { rules, hasFaults = hasInvalidDates, query }: Particulars = {},
) {
  const held = NewerRequestCtrl({ onAnswer, query })
  const { request, load, store } = held
  const { isBusy, guarded } = oneStepAtATime()
  const hasAutoApprove = ref(false)
  const hasFailed = ref(false)

  async function loadRequest(): Promise<void> {
    hasFailed.value = false
    try {
      await load(requestId)
      if (!request.value) return
      hasAutoApprove.value = await resolveAutoApprove(request.value)
    } catch {
      hasFailed.value = !request.value
      showErrorToast()
    }
  }
  void loadRequest()

  const company = computed(() => getCompany(request.value?.companies_id))
  const isOwner = computed(() => Boolean(request.value && isItMe(request.value.employees_id)))
  const decisions = computed(() =>
    request.value
      ? decisionsOf(
          request.value,
          {
            isOwner: isOwner.value,
            isApprover: actsFor(company.value) || (!isOwner.value && leadsIn(company.value)),
            hasAutoApprove: hasAutoApprove.value,
          },
          rules,
        )
      : [],
  )

  /** The lines of a ticket's tax have to add up before it is stored or approved; it can be refused as it is. */
  async function save(action?: RequestAction, approved?: boolean): Promise<boolean> {
    if (!request.value) return false
    restoreEmptied(request.value)
    const isRefused = action === 'reject' || action === 'cancel'
    if (!isRefused && kindOf(request.value) === 'expense' && !taxesMatchTotal(request.value.data ?? {})) {
      showErrorMessage(i18n.t('expense_detail.validations.tax_lines_not_total'))
      return false
    }
    return store({
      action,
      changes: approved === undefined ? undefined : ({ data }) => void (data && (data.approved = approved)),
    })
  }

  /** Where somebody else has answered meanwhile, the user stays once to read it. */
  let hasSeenAnswer = false

  /**
   * Only of a request that has no button for it, and whose fields are stored as they are left. Of somebody else's request
   * an answer is worth keeping; the rest was tried out on the screen.
   */
  async function storeBeforeLeaving(): Promise<boolean> {
    if (!request.value) return true
    if (!canEdit(request.value)) {
      const { type, status, data } = request.value
      if (type !== 'question_and_answer' || !data?.answer?.trim()) return true
      if (status !== 'done') return save('close')
      const hasRead = hasSeenAnswer
      hasSeenAnswer = true
      return hasRead
    }
    if (!isStoredByFields(request.value, rules)) return true
    if (!hasFaults(request.value)) return save()
    showErrorMessage(i18n.t('toasts.save_fail'))
    return false
  }

  const storeAndLeave = leavingOf(held, storeBeforeLeaving)
  onScopeDispose(setStoreAndLeave(storeAndLeave))

  async function ask({ action }: Decision): Promise<void> {
    const asks = request.value?.type === 'custom_vek' && (action === 'reject' || action === 'cancel')
    if (!asks) return void (await save(action))
    const answer = await showConfirm({
      title: i18n.t(`common.request_alert_${action}_title`),
      message: i18n.t('common.request_alert_body'),
      buttons: [i18n.t('common.yes'), i18n.t('common.cancel')],
    })
    if (answer === 1) await save(action, false)
  }

  const decide = (decision: Decision) => guarded(() => ask(decision))

  /** What a form asks for: to store a field, or a step for which it has a button of its own. */
  async function saveForm(action: RequestAction): Promise<void> {
    if (action !== 'save') return guarded(() => save(action))
    // From and until are changed one after the other; whoever leaves them the wrong way round is told then.
    if (request.value && !hasFaults(request.value)) await save(action)
  }

  const addComment = (comment: RequestComment) =>
    store({
      addsToList: true,
      changes(record) {
        const data = (record.data ??= {})
        data.comments = withComment(data.comments, comment)
      },
    })

  const project = computed(
    () => projectOf(request.value?.data?.project, company.value?.projects)?.description,
  )

  return {
    request,
    hasFailed,
    loadRequest,
    storeAndLeave,
    sendPicture: pictureUploadOf(held, () => store()),
    removeDocument: held.removeDocument,
    isOwner,
    /** Not while a field is being saved: that is no reason to refuse the tap that has left it. */
    isBusy,
    decisions,
    decide,
    mayApprove: computed(() => canApproveByPolicy(request.value, company.value, rootScope.whoAmI)),
    /** Somebody has approved, and somebody else still has to. */
    awaitsFurtherApproval: computed(() => shouldShowApprovalInfo(request.value, company.value)),
    save,
    saveForm,
    addComment,
    project,
    hasFaults: computed(() => Boolean(request.value && hasFaults(request.value))),
    acceptsDocuments: computed(() =>
      Boolean(
        request.value &&
        takesPictures(kindOf(request.value), getCompany(request.value.companies_id)?.parametrization),
      ),
    ),
    isOpen: computed(() => Boolean(request.value && plainStatus(request.value) === 'pending')),
  }
}
export type BasicRequestControl = ReturnType<typeof BasicRequestCtrl>
